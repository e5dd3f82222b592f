using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>The system's input method and clipboard, through the window.</summary>
sealed unsafe class SystemTextInput(SDL_Window* window) : ITextServices
{
    Box caret;

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public void Write(Box newCaret)
    {
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
        else if (caret == newCaret)
            return;
        caret = newCaret;

        // The system counts window units from the top left.
        var density = SDL_GetWindowPixelDensity(window);
        var area = new SDL_Rect
        {
            x = (int)((caret.Left + Display.Corner.X) / density),
            y = (int)((Display.Height - caret.Top + Display.Corner.Y) / density),
            w = (int)(caret.Width / density),
            h = (int)(caret.Height / density),
        };
        SDL_SetTextInputArea(window, &area, 0);
    }

    public string? NameOfLaneKey(int lane) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode(WindowInput.Lanes[lane], SDL_Keymod.SDL_KMOD_NONE, key_event: false));

    public void StopWriting() => SDL_StopTextInput(window);
}
