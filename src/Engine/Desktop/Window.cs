using Lanelight.Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

public sealed record WindowOptions(string Title)
{
    public int Width { get; init; } = (int)Display.ManualWidth;
    public int Height { get; init; } = 750;

    /// <summary>Draws the same pictures without any screen.</summary>
    public bool Offscreen { get; init; }
}

/// <summary>The native window with its graphics, and the source of all that a hand does.</summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>In bytes: what a driver without a graphics card takes for the textures of the first pictures.</summary>
    const int FirstPictures = 24 << 20;

    readonly SDL_Window* window;
    readonly SDL_Renderer* renderer;
    readonly SdlGraphics graphics;
    readonly bool isOffscreen;

    public Window(WindowOptions options)
    {
        if (options.Offscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"No window can be opened here: {SDL_GetError()}");

        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        window = SDL_CreateWindow(options.Title, options.Width, options.Height, flags);
        renderer = window == null ? null : SDL_CreateRenderer(window, (byte*)null);
        if (renderer == null)
            throw new PlatformNotSupportedException($"Nothing can be drawn here: {SDL_GetError()}");

        NativeHeap.FetchPages(FirstPictures);

        HasVSync = !options.Offscreen && SDL_SetRenderVSync(renderer, 1);
        (graphics, isOffscreen) = (new SdlGraphics(renderer), options.Offscreen);
        Texture.StartAnew(Graphics);
        Clipboard.Services = new Writing(window);
        FitView();
    }

    internal IGraphics Graphics => graphics;

    /// <summary>Whether presenting waits for the monitor.</summary>
    public bool HasVSync { get; }

    public bool IsClosed { get; private set; }

    public bool IsMinimised { get; private set; }

    /// <summary>Pictures a second that the monitor shows; 60 when nobody knows.</summary>
    public double RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode == null || mode->refresh_rate <= 0 ? 60 : mode->refresh_rate;
        }
    }

    /// <summary>Takes in what has happened since the last call.</summary>
    public void ReadEvents()
    {
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
            Take(happened);
        if (App.StaysAwake && SDL_ScreenSaverEnabled())
            SDL_DisableScreenSaver();
        else if (!App.StaysAwake && !SDL_ScreenSaverEnabled())
            SDL_EnableScreenSaver();
    }

    public void Close() => IsClosed = true;

    /// <summary>What pulling at its edge does.</summary>
    public void Resize(int width, int height)
    {
        SDL_SetWindowSize(window, width, height);
        SDL_SyncWindow(window);
        if (isOffscreen)
            graphics.ReplaceView(width, height);
        FitView();
    }

    public Picture ReadView() => Graphics.ReadView();

    public void Dispose()
    {
        Texture.StartAnew(null);
        Clipboard.Services = null;
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    void Take(in SDL_Event happened)
    {
        switch ((SDL_EventType)happened.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Close();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                FitView();
                break;
            case SDL_EventType.SDL_EVENT_RENDER_DEVICE_RESET:
                Texture.StartAnew(Graphics);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsMinimised = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                IsMinimised = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Scene.Focus((SDL_EventType)happened.type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            default:
                Hands.Take(happened, window);
                break;
        }
    }

    void FitView()
    {
        int width, height;
        SDL_GetCurrentRenderOutputSize(renderer, &width, &height);
        Display.Resize(width, height);
    }
}
