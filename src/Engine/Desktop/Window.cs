using Lanelight.Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

public sealed record WindowOptions(string Title)
{
    public int Width { get; init; } = (int)Display.ManualWidth;
    public int Height { get; init; } = 750;

    /// <summary>Whether the size is to be just that, also on a screen that has less room or enlarges what it shows.</summary>
    public bool IsSizeFixed { get; init; }

    /// <summary>Where an earlier window was, which this one takes after in place and size.</summary>
    public WindowPlace? Place { get; init; }

    /// <summary>Draws the same pictures without any screen.</summary>
    public bool Offscreen { get; init; }
}

/// <summary>The native window with its graphics, and the source of all that a hand does.</summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>Held while events are read, which looks after sound devices, too: sound can't begin anew meanwhile.</summary>
    internal static readonly Lock Events = new();

    /// <summary>How many seconds a desktop may take to put its frame around a new window and both in their place.</summary>
    const double LatestFrame = 0.3;

    /// <summary>How often a new window's place is looked at, also where pictures take long.</summary>
    const int FewestLooks = 10;

    readonly WindowOptions options;
    readonly SDL_Window* window;
    readonly SDL_Renderer* renderer;
    readonly SdlGraphics graphics;

    /// <summary>Until when a new window is kept in its place while it gets its frame; none once that is over.</summary>
    double? frameDue;
    int looks;

    public Window(WindowOptions options)
    {
        if (options.Offscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // On a screen without GLX, OpenGL comes by EGL.
        SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException($"No window can be opened here: {SDL_GetError()}");
        XErrors.Survive();

        this.options = options;
        Place = options.Place;
        window = Create();
        renderer = window == null ? null : SDL_CreateRenderer(window, (byte*)null);
        if (renderer == null)
            throw new PlatformNotSupportedException($"Nothing can be drawn here: {SDL_GetError()}");

        if (SDL_GetRendererName(renderer) == "software")
            Log.Warning("Members and lights have black boxes around them, since pictures are drawn without OpenGL here");
        HasVSync = !options.Offscreen && SDL_SetRenderVSync(renderer, 1);
        graphics = new SdlGraphics(renderer);
        Texture.StartAnew(Graphics);
        Clipboard.Services = new SystemTextInput(window);
        FitView();
    }

    internal IGraphics Graphics => graphics;

    /// <summary>Whether presenting waits for the monitor.</summary>
    public bool HasVSync { get; }

    /// <summary>Whether the processor does the work of a graphics card.</summary>
    public bool IsDrawnInSoftware => graphics.IsSoftware;

    public bool IsClosed { get; private set; }

    public bool IsMinimised => Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);

    /// <summary>Where the window is, or was before it filled the screen; none until the desktop has told.</summary>
    public WindowPlace? Place { get; private set; }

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
        // Where a sound server takes its time to begin, the game doesn't stand still for it.
        if (Events.TryEnter())
        {
            try
            {
                while (SDL_PollEvent(&happened))
                    Take(happened);
            }
            finally
            {
                Events.Exit();
            }
        }
        if (frameDue != null)
            AwaitFrame();
        if (App.StaysAwake && SDL_ScreenSaverEnabled())
            SDL_DisableScreenSaver();
        else if (!App.StaysAwake && !SDL_ScreenSaverEnabled())
            SDL_EnableScreenSaver();
    }

    /// <summary>Brings the window to the screen. It is black until the next picture.</summary>
    internal void Show()
    {
        SDL_ShowWindow(window);
        FitView();
        if (FitsScreen)
            frameDue = WindowInput.Now + LatestFrame;
    }

    public void Close() => IsClosed = true;

    /// <summary>What pulling at its edge does.</summary>
    public void Resize(int width, int height)
    {
        SDL_SetWindowSize(window, width, height);
        SDL_SyncWindow(window);
        if (options.Offscreen)
            graphics.ReplaceView(width, height);
        FitView();
    }

    /// <summary>Shows a picture in the window's frame and the desktop's lists.</summary>
    public void ShowIcon(IPicture picture)
    {
        var pixels = Picture.Of(picture).Pixels;
        fixed (byte* start = pixels)
        {
            var surface = SDL_CreateSurfaceFrom(
                picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)start, picture.Width * 4);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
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
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                NotePlace();
                break;
            // Some desktops leave the window as large as the screen.
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN when IsFree:
                MoveTo(Place ?? ReadPlace());
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsForFullScreen(happened.key):
                if (!happened.key.repeat)
                    SDL_SetWindowFullscreen(window, !Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Scene.Focus((SDL_EventType)happened.type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            default:
                WindowInput.Take(happened, window);
                break;
        }
    }

    static bool IsForFullScreen(in SDL_KeyboardEvent pressed) => pressed.key == SDL_Keycode.SDLK_F11 ||
        (pressed.key == SDL_Keycode.SDLK_RETURN && (pressed.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    /// <summary>Whether the window gives way to the screen's size.</summary>
    bool FitsScreen => options is { Offscreen: false, IsSizeFixed: false };

    bool Has(SDL_WindowFlags flags) => (SDL_GetWindowFlags(window) & flags) != 0;

    /// <summary>Whether the window has a place and a size of its own.</summary>
    bool IsFree => !Has(
        SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED);

    /// <summary>Whether a mouse button is held that went down beside the window, as on its frame.</summary>
    static bool IsHeldOutside => (SDL_GetGlobalMouseState(null, null) & ~SDL_GetMouseState(null, null)) != 0;

    void NotePlace()
    {
        // A new window that its frame has pushed aside is about to move back.
        if (frameDue == null && IsFree)
            Place = ReadPlace();
    }

    WindowPlace ReadPlace()
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        return new(x, y, width, height);
    }

    /// <summary>
    /// Hidden until its first picture is ready: it is made anew for its renderer, and where the first one was seen, some desktops
    /// report the second one as minimised. Made at its place, it isn't seen moving there.
    /// </summary>
    SDL_Window* Create()
    {
        var place = options.Place ?? new(0, 0, options.Width, options.Height);
        if (FitsScreen)
            place = OnScreen(options.Place ?? place.Enlarged(Math.Max(1, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()))));
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (!options.Offscreen)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;

        var wanted = SDL_CreateProperties();
        SDL_SetStringProperty(wanted, SDL_PROP_WINDOW_CREATE_TITLE_STRING, options.Title);
        SDL_SetNumberProperty(wanted, SDL_PROP_WINDOW_CREATE_FLAGS_NUMBER, (long)flags);
        SDL_SetNumberProperty(wanted, SDL_PROP_WINDOW_CREATE_WIDTH_NUMBER, place.Width);
        SDL_SetNumberProperty(wanted, SDL_PROP_WINDOW_CREATE_HEIGHT_NUMBER, place.Height);
        // The desktop finds the place of a first window.
        if (options.Place != null)
        {
            SDL_SetNumberProperty(wanted, SDL_PROP_WINDOW_CREATE_X_NUMBER, place.X);
            SDL_SetNumberProperty(wanted, SDL_PROP_WINDOW_CREATE_Y_NUMBER, place.Y);
        }
        var created = SDL_CreateWindowWithProperties(wanted);
        SDL_DestroyProperties(wanted);
        return created;
    }

    /// <summary>
    /// A frame comes after its window: it may push that aside, or lie beyond the screen's edge. Some desktops tell of the frame first, and
    /// only then of where it has pushed the window.
    /// </summary>
    void AwaitFrame()
    {
        int top;
        // Who drags it by its frame already has put it where it is to be.
        var isKept = SDL_GetWindowBordersSize(window, &top, null, null, null) && !IsHeldOutside;
        var isLast = !isKept || (++looks >= FewestLooks && WindowInput.Now >= frameDue);
        if (isKept && (top > 0 || isLast) && IsFree)
            MoveTo(options.Place ?? ReadPlace());
        if (!isLast)
            return;
        frameDue = null;
        NotePlace();
    }

    /// <summary>Brings the window there, or as near as a screen has room. One that stands right is left alone.</summary>
    void MoveTo(WindowPlace place)
    {
        place = OnScreen(place);
        var present = ReadPlace();
        if (present == place)
            return;
        int top, left;
        SDL_GetWindowBordersSize(window, &top, &left, null, null);
        // Some desktops put the window itself where its frame should begin.
        if (present == place with { X = place.X - left, Y = place.Y - top })
            place = place with { X = place.X + left, Y = place.Y + top };
        SDL_SetWindowSize(window, place.Width, place.Height);
        SDL_SetWindowPosition(window, place.X, place.Y);
    }

    /// <summary>The nearest place on a screen that is there, with the window's frame: the one of that time may be gone.</summary>
    WindowPlace OnScreen(WindowPlace place)
    {
        if (RoomNear(place) is not { } room)
            return place;
        int top, left, bottom, right;
        SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
        // A new window that is as wide and reaches an edge would pass for one that wants to fill the screen, without a frame.
        if (window == null && place.Width >= room.w)
            top = bottom = 1;
        var near = place.Within(new(room.x + left, room.y + top, room.w - left - right, room.h - top - bottom));
        return options.IsSizeFixed ? place with { X = near.X, Y = near.Y } : near;
    }

    /// <summary>What a screen leaves to windows. One that was switched off has no room, and may still be listed.</summary>
    static SDL_Rect? RoomNear(WindowPlace place)
    {
        var wanted = new SDL_Rect { x = place.X, y = place.Y, w = place.Width, h = place.Height };
        using var screens = SDL_GetDisplays();
        for (var i = -1; i < (screens?.Count ?? 0); i++)
        {
            SDL_Rect room;
            var screen = i < 0 ? SDL_GetDisplayForRect(&wanted) : screens![i];
            if (SDL_GetDisplayUsableBounds(screen, &room) && room.w > 0)
                return room;
        }
        return null;
    }

    void FitView()
    {
        int width, height;
        SDL_GetCurrentRenderOutputSize(renderer, &width, &height);
        Display.Resize(width, height);
    }
}
