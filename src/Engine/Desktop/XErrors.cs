using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

/// <summary>What an X server refuses. A window manager that starts while the game does makes it refuse the new window's focus.</summary>
static unsafe partial class XErrors
{
    /// <summary>Goes on without what was refused, where the system's library would end the program.</summary>
    public static void Survive()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            XSetErrorHandler(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Ignore(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
}
