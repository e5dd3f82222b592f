/*
 * Draws textured triangles through an SDL renderer, with colours premultiplied by alpha. SetTarget
 * comes before drawing and chooses a texture or the view, which is the window or, after
 * ReplaceView, a texture in its place; Clear, Draw and ReadView then work on that target, and
 * Present ends the picture. Texture handles are SDL pointers, 0 where making one failed. Where
 * OpenGL runs on the processor, passes are finished at changes of target and at Present, and
 * OpenGL lets go of target textures before they are destroyed, to keep memory down.
 */
using System.Runtime.InteropServices;
using Lanelight.Engine.Formats;
using SDL;
using static SDL.SDL3;

namespace Lanelight.Engine.Desktop;

sealed unsafe class SdlGraphics : IGraphics
{
    /// <summary>In bytes: what a driver without a graphics card takes for the textures of the first pictures.</summary>
    const int FirstPictures = 24 << 20;

    /// <summary>
    /// The source's colour adds nothing; its alpha takes away from the target. Alpha 0.25 leaves
    /// 0.75 of what was there, alpha 1 leaves nothing.
    /// </summary>
    static readonly SDL_BlendMode Cutting =
        Sum(SDL_BlendFactor.SDL_BLENDFACTOR_ZERO, SDL_BlendFactor.SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);

    /// <summary>
    /// The reverse of Cutting: alpha 0.25 leaves 0.25 of the target, and alpha 0 wipes it.
    /// </summary>
    static readonly SDL_BlendMode Keeping =
        Sum(SDL_BlendFactor.SDL_BLENDFACTOR_ZERO, SDL_BlendFactor.SDL_BLENDFACTOR_SRC_ALPHA);

    /// <summary>
    /// Adds alpha as well, whereas SDL's own additive mode leaves the target's alpha as it is.
    /// </summary>
    static readonly SDL_BlendMode Summing =
        Sum(SDL_BlendFactor.SDL_BLENDFACTOR_ONE, SDL_BlendFactor.SDL_BLENDFACTOR_ONE);

    readonly SDL_Renderer* renderer;

    /// <summary>None unless OpenGL is done by the processor.</summary>
    readonly delegate* unmanaged<void> softwareFinish;

    /// <summary>None unless the renderer draws by OpenGL.</summary>
    readonly delegate* unmanaged<uint, uint, uint, uint, int, void> attach;

    /// <summary>Stands in for the window's own pixels; none where those will do.</summary>
    SDL_Texture* view;

    /// <summary>
    /// False until the first SetTarget, and from then on whether that call chose the view.
    /// </summary>
    bool isOnView;
    /// <summary>
    /// The clip last handed to SDL, null for none. SetClip skips the call when it is unchanged, so
    /// whoever changes SDL's clip must change this too.
    /// </summary>
    PixelBox? clip;

    public SdlGraphics(SDL_Renderer* renderer)
    {
        this.renderer = renderer;
        if (IsOpenGl(renderer))
            attach = (delegate* unmanaged<uint, uint, uint, uint, int, void>)GlFunction("glFramebufferTexture2D");
        if (IsSoftwareGl(renderer))
            softwareFinish = (delegate* unmanaged<void>)GlFunction("glFinish");
        IsSoftware = softwareFinish != null || SDL_GetRendererName(renderer) == "software";
        if (IsSoftware)
            NativeHeap.HoldTextures(FirstPictures);
    }

    /// <summary>Whether the processor draws.</summary>
    public bool IsSoftware { get; }

    /// <summary>Without a screen a window keeps the pixels that it began with; from here on pictures have these.</summary>
    public void ReplaceView(int width, int height)
    {
        // The new view is drawn to only from the next SetTarget(null) on. If it can't be made,
        // view is null and pictures go to the window again.
        if (view != null)
            DestroyTexture((nint)view);
        view = (SDL_Texture*)CreateTexture(width, height, asTarget: true);
    }

    /// <summary>
    /// Returns 0 after logging a failure. Upload and Draw pass over such a handle, so a missing
    /// texture leaves a gap in the picture instead of ending the game.
    /// </summary>
    public nint CreateTexture(int width, int height, bool asTarget)
    {
        var access = asTarget ? SDL_TextureAccess.SDL_TEXTUREACCESS_TARGET : SDL_TextureAccess.SDL_TEXTUREACCESS_STATIC;
        var texture = SDL_CreateTexture(renderer, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, access, width, height);
        if (texture == null)
        {
            Log.Error($"A texture of {width} × {height} pixels could not be made: {SDL_GetError()}");
            return 0;
        }
        SDL_SetTextureScaleMode(texture, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        return (nint)texture;
    }

    public void Upload(nint texture, PixelBox area, ReadOnlySpan<byte> pixels)
    {
        if (texture == 0)
            return;
        var rectangle = Rectangle(area);
        // Rows must follow each other without padding, four bytes to a pixel: an area 10 pixels
        // wide takes 40 bytes a row.
        fixed (byte* start = pixels)
            SDL_UpdateTexture((SDL_Texture*)texture, &rectangle, (nint)start, area.Width * 4);
    }

    public void DestroyTexture(nint texture)
    {
        var destroyed = (SDL_Texture*)texture;
        // Detaching has to come first, as it makes the texture the render target once more, which
        // needs it alive.
        if (attach != null && IsTarget(destroyed))
            Detach(destroyed);
        SDL_DestroyTexture(destroyed);
    }

    public void SetTarget(Texture? target)
    {
        // Only going from the view to the view skips this, since no pass ends there.
        if (target != null || !isOnView)
            FinishSoftwarePass();
        SDL_SetRenderTarget(renderer, target == null ? view : (SDL_Texture*)target.Handle);
        isOnView = target == null;
        var shown = Shown;
        // On the view, drawing is confined to the game's part of the window; a texture is used
        // whole.
        SDL_SetRenderViewport(renderer, isOnView ? &shown : null);
        // The remembered clip and SDL's are lifted together, so that SetClip compares with what
        // holds on the new target.
        clip = null;
        SDL_SetRenderClipRect(renderer, null);
    }

    public void Clear(Color color)
    {
        // Premultiplied like all that is drawn: red 1 at alpha 0.5 is cleared to as 0.5, 0, 0,
        // 0.5.
        SDL_SetRenderDrawColorFloat(renderer, color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        SDL_RenderClear(renderer);
    }

    public void Draw(Texture texture, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, Blend blend, PixelBox? area)
    {
        var handle = (SDL_Texture*)texture.Handle;
        if (handle == null)
            return;
        SetClip(area);
        SDL_SetTextureBlendMode(handle, Mode(blend));
        var edge = texture.Repeats
            ? SDL_TextureAddressMode.SDL_TEXTURE_ADDRESS_WRAP
            : SDL_TextureAddressMode.SDL_TEXTURE_ADDRESS_CLAMP;
        SDL_SetRenderTextureAddressMode(renderer, edge, edge);

        fixed (Vertex* first = vertices)
        fixed (int* corner = indices)
        {
            // Position, colour and texture coordinates lie interleaved in one array, so all three
            // pointers lead into the first vertex and share the stride of a whole Vertex.
            SDL_RenderGeometryRaw(renderer, handle, (float*)&first->Position, sizeof(Vertex),
                (SDL_FColor*)&first->Color, sizeof(Vertex), (float*)&first->Uv, sizeof(Vertex),
                vertices.Length, (nint)corner, indices.Length, sizeof(int));
        }
    }

    public Picture ReadView()
    {
        var shown = Shown;
        // SDL cuts the area read down to the viewport, so that is lifted first. It isn't put back:
        // SetTarget must be called before more is drawn.
        SDL_SetRenderViewport(renderer, null);
        var read = SDL_RenderReadPixels(renderer, &shown);
        var converted = SDL_ConvertSurface(read, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        SDL_DestroySurface(read);
        // A failed read gives null, which the conversion answers with null too, so this check
        // covers both.
        if (converted == null)
            throw new InvalidOperationException($"The picture could not be read back: {SDL_GetError()}");

        var pixels = new byte[converted->w * converted->h * 4];
        // Copied row by row, because a surface's rows may be padded: pitch can exceed the width
        // times four, while the array is packed.
        for (var row = 0; row < converted->h; row++)
            Marshal.Copy(converted->pixels + row * converted->pitch, pixels, row * converted->w * 4, converted->w * 4);
        var picture = new Picture(converted->w, converted->h, pixels);
        SDL_DestroySurface(converted);
        return picture;
    }

    public void Present()
    {
        FinishSoftwarePass();
        // SDL presents only the window, not a texture. With a view of its own, the next picture
        // therefore has to begin with SetTarget, or it would be drawn to the window.
        if (view != null)
            SDL_SetRenderTarget(renderer, null);
        SDL_RenderPresent(renderer);
    }

    /// <summary>
    /// Waits until all is drawn. The software driver queues a pass for each target and picture, and a place in that queue keeps
    /// its textures, also destroyed ones, until the queue is as long again.
    /// </summary>
    void FinishSoftwarePass()
    {
        if (softwareFinish == null)
            return;
        // SDL collects commands before passing them to OpenGL; without the flush, glFinish
        // wouldn't wait for those still held back.
        SDL_FlushRenderer(renderer);
        softwareFinish();
    }

    /// <summary>
    /// Has OpenGL let go of a target. The renderer keeps a framebuffer for each size of targets, and that would keep the pixels of
    /// the last one until the next of this size.
    /// </summary>
    void Detach(SDL_Texture* target)
    {
        const uint Framebuffer = 0x8d40, FirstColor = 0x8ce0, Plane = 0x0de1;
        var present = SDL_GetRenderTarget(renderer);
        // Makes SDL bind the framebuffer that holds this target, on which the next call works;
        // texture 0 there means none.
        SDL_SetRenderTarget(renderer, target);
        attach(Framebuffer, FirstColor, Plane, 0, 0);
        // If the texture was itself the current target, the window takes its place, since the
        // caller is about to destroy it.
        SDL_SetRenderTarget(renderer, present == target ? null : present);
    }

    /// <summary>The part of the window that the game fills.</summary>
    static SDL_Rect Shown => new()
    {
        x = (int)Display.Corner.X,
        y = (int)Display.Corner.Y,
        w = (int)Display.Width,
        h = (int)Display.Height,
    };

    /// <summary>
    /// The default of 0 equals static access, so a texture without the property doesn't count as a
    /// target.
    /// </summary>
    static bool IsTarget(SDL_Texture* texture) =>
        SDL_GetNumberProperty(SDL_GetTextureProperties(texture), SDL_PROP_TEXTURE_ACCESS_NUMBER, 0)
            == (long)SDL_TextureAccess.SDL_TEXTUREACCESS_TARGET;

    /// <summary>
    /// The prefix takes in SDL's OpenGL ES renderers as well as the desktop one.
    /// </summary>
    static bool IsOpenGl(SDL_Renderer* renderer) =>
        SDL_GetRendererName(renderer)?.StartsWith("opengl", StringComparison.Ordinal) == true;

    static bool IsSoftwareGl(SDL_Renderer* renderer)
    {
        const uint RendererName = 0x1f01;
        if (!IsOpenGl(renderer))
            return false;
        // Asks the driver, not SDL, because SDL's name is the same whether a graphics card or the
        // processor does the work.
        var name = ((delegate* unmanaged<uint, nint>)GlFunction("glGetString"))(RendererName);
        return Marshal.PtrToStringUTF8(name)?.StartsWith("llvmpipe", StringComparison.Ordinal) == true;
    }

    static nint GlFunction(string name) => SDL_GL_GetProcAddress(name);

    void SetClip(PixelBox? area)
    {
        if (area == clip)
            return;
        clip = area;
        if (area == null)
        {
            SDL_SetRenderClipRect(renderer, null);
            return;
        }
        var rectangle = Rectangle(area.Value);
        SDL_SetRenderClipRect(renderer, &rectangle);
    }

    /// <summary>
    /// Blends that aren't listed get the usual one: source plus target times one minus source
    /// alpha. Multiply also heeds alpha: source 0.25 with alpha 0.5 over 0.8 gives 0.25 × 0.8 + 0.8
    /// × 0.5 = 0.6.
    /// </summary>
    static SDL_BlendMode Mode(Blend blend) => blend switch
    {
        Blend.Additive => SDL_BlendMode.SDL_BLENDMODE_ADD_PREMULTIPLIED,
        Blend.Multiply => SDL_BlendMode.SDL_BLENDMODE_MUL,
        Blend.Cut => Cutting,
        Blend.Keep => Keeping,
        Blend.Sum => Summing,
        _ => SDL_BlendMode.SDL_BLENDMODE_BLEND_PREMULTIPLIED,
    };

    /// <summary>Adds up source and target, each times its factor, colours and alpha alike.</summary>
    static SDL_BlendMode Sum(SDL_BlendFactor source, SDL_BlendFactor target) => SDL_ComposeCustomBlendMode(
        source, target, SDL_BlendOperation.SDL_BLENDOPERATION_ADD, source, target, SDL_BlendOperation.SDL_BLENDOPERATION_ADD);

    static SDL_Rect Rectangle(PixelBox box) => new() { x = box.X, y = box.Y, w = box.Width, h = box.Height };
}
