using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>Draws with OpenGL. All that it owns lives in its context, so it is made, used and disposed on the main thread.</summary>
internal sealed unsafe class OpenGlScreen : IScreen
{
    private const long CacheLimit = 96 << 20;
    private const uint RendererName = 0x1F01;
    private const uint Rgba8 = 0x8058;

    private static readonly string[] s_softwareRenderers = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic", "Software"];

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly GRContext _skia;
    private SKSurface? _picture;
    private SKSurface? _front;
    private GRBackendRenderTarget? _frontTarget;
    private SKSizeI _size;

    private OpenGlScreen(SDL_Window* window, SDL_GLContextState* context, GRContext skia, string name)
    {
        _window = window;
        _context = context;
        _skia = skia;
        _skia.SetResourceCacheLimit(CacheLimit);
        Name = name;
    }

    public string Name { get; }

    /// <summary>To be called before the window is made.</summary>
    public static void AskForContext()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
    }

    /// <summary>Null where there is no OpenGL, or only one that is worked out by the processor, which draws slower than the processor itself.</summary>
    public static OpenGlScreen? Create(SDL_Window* window, bool takeSoftware)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is null)
        {
            Log.Info($"No OpenGL: {SDL_GetError()}");
            return null;
        }
        var name = NameOfRenderer();
        if (takeSoftware || !s_softwareRenderers.Any(s => name.Contains(s, StringComparison.OrdinalIgnoreCase)))
        {
            using var loader = GRGlInterface.CreateOpenGl(FindFunction);
            if (loader is not null && GRContext.CreateGl(loader) is { } skia)
            {
                SDL_GL_SetSwapInterval(1);
                return new OpenGlScreen(window, context, skia, $"OpenGL ({name})");
            }
            Log.Warning($"Nothing can be drawn with the OpenGL of {name}.");
        }
        SDL_GL_DestroyContext(context);
        return null;
    }

    public SKSurface Open(int width, int height)
    {
        if (_picture is not null && _size.Width == width && _size.Height == height)
            return _picture;
        DropSurfaces();
        _size = new SKSizeI(width, height);
        _picture = SKSurface.Create(_skia, false, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        _frontTarget = new GRBackendRenderTarget(width, height, 0, 0, new GRGlFramebufferInfo(0, Rgba8));
        _front = SKSurface.Create(_skia, _frontTarget, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        if (_picture is null || _front is null)
            throw new InvalidOperationException($"OpenGL gives no surface of {width} x {height}.");
        return _picture;
    }

    /// <summary>The window's own buffers don't keep their picture, so all of it is copied; the card does that in no time.</summary>
    public void Show(IReadOnlyList<SKRectI> areas)
    {
        using var copy = new SKPaint { BlendMode = SKBlendMode.Src };
        _front!.Canvas.DrawSurface(_picture!, 0, 0, copy);
        _skia.Flush();
        SDL_GL_SwapWindow(_window);
    }

    public void Rest() => _skia.PurgeUnusedResources(5000);

    public void Dispose()
    {
        DropSurfaces();
        _skia.Dispose();
        SDL_GL_DestroyContext(_context);
    }

    private static string NameOfRenderer()
    {
        var getText = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        return getText is null ? "?" : Marshal.PtrToStringUTF8(getText(RendererName)) ?? "?";
    }

    /// <summary>Found under GLX too, the functions of EGL would make Skia take it for the context's maker.</summary>
    private static nint FindFunction(string name) =>
        name.StartsWith("egl", StringComparison.Ordinal) && SDL_GetCurrentVideoDriver() == "x11" ? 0 : SDL_GL_GetProcAddress(name);

    private void DropSurfaces()
    {
        _front?.Dispose();
        _frontTarget?.Dispose();
        _picture?.Dispose();
        _front = _picture = null;
        _frontTarget = null;
    }
}
