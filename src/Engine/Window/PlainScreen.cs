using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>
/// Draws on the processor, into the window's own pixels where they are laid out as ours are. Else the changed areas are copied there from a picture beside it.
/// </summary>
internal sealed unsafe class PlainScreen(SDL_Window* window) : IScreen
{
    private readonly SDL_Window* _window = window;
    private SKBitmap? _pixels;
    private SKSurface? _picture;
    private SDL_Surface* _source;
    private SKSizeI _size;
    private nint _own;

    public string Name => "the processor";

    public SKSurface Open(int width, int height)
    {
        // The system gives the window new pixels with each new size.
        var own = FindOwn(width, height, out var rowBytes);
        if (_picture is not null && _size == new SKSizeI(width, height) && _own == own)
            return _picture;
        Dispose();
        (_size, _own) = (new SKSizeI(width, height), own);
        var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        if (own != 0)
            return _picture = SKSurface.Create(info, own, rowBytes);
        _pixels = new SKBitmap(info);
        _source = SDL_CreateSurfaceFrom(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, _pixels.GetPixels(), _pixels.RowBytes);
        return _picture = SKSurface.Create(info, _pixels.GetPixels(), _pixels.RowBytes);
    }

    public void Show(IReadOnlyList<SKRectI> areas)
    {
        var target = _own == 0 ? SDL_GetWindowSurface(_window) : null;
        if (_own == 0 && target is null)
            return;
        var rects = stackalloc SDL_Rect[areas.Count];
        for (var i = 0; i < areas.Count; i++)
        {
            rects[i] = new SDL_Rect { x = areas[i].Left, y = areas[i].Top, w = areas[i].Width, h = areas[i].Height };
            var to = rects[i];
            if (target is not null)
                SDL_BlitSurface(_source, &rects[i], target, &to);
        }
        SDL_UpdateWindowSurfaceRects(_window, rects, areas.Count);
    }

    public void Rest()
    {
    }

    public void Dispose()
    {
        if (_source is not null)
            SDL_DestroySurface(_source);
        _source = null;
        _picture?.Dispose();
        _picture = null;
        _pixels?.Dispose();
        _pixels = null;
    }

    /// <summary>The window's own pixels, or 0 where they are of another kind or size.</summary>
    private nint FindOwn(int width, int height, out int rowBytes)
    {
        var surface = SDL_GetWindowSurface(_window);
        rowBytes = surface is null ? 0 : surface->pitch;
        var fits = surface is not null && surface->w == width && surface->h == height && !SDL_MUSTLOCK(surface)
            && surface->format == SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888;
        return fits ? surface->pixels : 0;
    }
}
