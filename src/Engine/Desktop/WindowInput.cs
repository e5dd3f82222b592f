/*
 * Turns the window system's events into calls on Input, with positions in the view's pixels and
 * moments in seconds. Take handles mouse, key and text events itself and hands the rest to
 * TakeFinger, which drops whatever is not a finger on a screen. Mouse and finger positions both go
 * through FromWindow, so they arrive in the same units. Nothing is remembered between events.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>Reports what the window's fingers, mouse and keys do to <see cref="Input"/>, each with its moment.</summary>
static unsafe class WindowInput
{
    /// <summary>
    /// SDL counts nanoseconds, both in its events and in SDL_GetTicksNS, so a timestamp of
    /// 1,500,000,000 becomes 1.5 and can be compared with Now.
    /// </summary>
    const double SecondsPerTick = 1e-9;

    /// <summary>The places of the lanes' keys, which have these letters on one layout only.</summary>
    internal static readonly SDL_Scancode[] Lanes =
    [
        SDL_Scancode.SDL_SCANCODE_S, SDL_Scancode.SDL_SCANCODE_D, SDL_Scancode.SDL_SCANCODE_F, SDL_Scancode.SDL_SCANCODE_SPACE,
        SDL_Scancode.SDL_SCANCODE_J, SDL_Scancode.SDL_SCANCODE_K, SDL_Scancode.SDL_SCANCODE_L,
    ];

    /// <summary>The clock that all moments are on.</summary>
    public static double Now => SDL_GetTicksNS() * SecondsPerTick;

    public static void Take(in SDL_Event happened, SDL_Window* window)
    {
        // The timestamp lies in the header that all event types share, so it can be read before
        // the type is known.
        var moment = happened.common.timestamp * SecondsPerTick;
        switch ((SDL_EventType)happened.type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Input.Press(Input.Mouse, FromWindow(happened.button.x, happened.button.y, window), moment);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Input.Lift(Input.Mouse, moment);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Move(Input.Mouse, FromWindow(happened.motion.x, happened.motion.y, window), moment);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Input.Leave(moment);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Turn(happened.wheel.y, moment);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                // The key follows the keyboard's layout, the lane only the key's physical place.
                // The place of F gives lane 2 whatever letter it types, and a place outside Lanes
                // gives -1. One press can carry both, as the space bar does with Key.Space and
                // lane 3.
                Input.Strike(
                    KeyOf(happened.key.key), Array.IndexOf(Lanes, happened.key.scancode), happened.key.down, moment, happened.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Type(happened.text.GetText() ?? "", moment);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.Compose(happened.edit.GetText() ?? "", moment);
                break;
            default:
                TakeFinger(happened, window, moment);
                break;
        }
    }

    /// <summary>Only fingers on the screen itself; a touch pad moves the mouse.</summary>
    static void TakeFinger(in SDL_Event happened, SDL_Window* window, double moment)
    {
        var type = (SDL_EventType)happened.type;
        // The type has to be checked first: the event is a union, and tfinger holds meaningful
        // data only for finger events. The range also leaves cancelling as the one case for the
        // last branch below.
        if (type is < SDL_EventType.SDL_EVENT_FINGER_DOWN or > SDL_EventType.SDL_EVENT_FINGER_CANCELED ||
            SDL_GetTouchDeviceType(happened.tfinger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;

        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        var source = (long)happened.tfinger.fingerID;
        // SDL gives finger positions as shares of the window, so 0.5 in a window 800 wide becomes
        // 400, the unit mouse events use already.
        var position = FromWindow(happened.tfinger.x * width, happened.tfinger.y * height, window);
        if (type == SDL_EventType.SDL_EVENT_FINGER_DOWN)
            Input.Press(source, position, moment);
        else if (type == SDL_EventType.SDL_EVENT_FINGER_MOTION)
            Input.Move(source, position, moment);
        else if (type == SDL_EventType.SDL_EVENT_FINGER_UP)
            Input.Lift(source, moment);
        else
            Input.Cancel(source, moment);
    }

    static Vector2 FromWindow(float x, float y, SDL_Window* window)
    {
        // With a density of 2, a corner at 0, 60 and a view 1080 high, a y of 100 becomes 200,
        // then 140 below the view's top, then 940 above its bottom. Points outside the view are
        // not clamped.
        var pixels = new Vector2(x, y) * SDL_GetWindowPixelDensity(window) - Display.Corner;
        return pixels with { Y = Display.Height - pixels.Y };
    }

    /// <summary>
    /// Letters are mapped by their distance from A, so C becomes Key.A + 2; this needs Key to list
    /// its letters in alphabetical order without gaps.
    /// </summary>
    static Key? KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL or SDL_Keycode.SDLK_LGUI or SDL_Keycode.SDLK_RGUI => Key.Control,
        _ => null,
    };
}
