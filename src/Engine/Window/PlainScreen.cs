using SDL;
using static SDL.SDL3;

namespace Bandwagon.Engine;

/// <summary>Draws on the processor and hands the changed areas to the window.</summary>
internal sealed unsafe class PlainScreen(SDL_Window* window) : IScreen
{
    private readonly SDL_Window* _window = window;
    private SKBitmap? _pixels;
    private SKSurface? _picture;
    private SDL_Surface* _source;

    public string Name => "the processor";

    public SKSurface Open(int width, int height)
    {
        if (_picture is not null && _pixels!.Width == width && _pixels.Height == height)
            return _picture;
        Dispose();
        _pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        _picture = SKSurface.Create(_pixels.Info, _pixels.GetPixels(), _pixels.RowBytes);
        _source = SDL_CreateSurfaceFrom(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, _pixels.GetPixels(), _pixels.RowBytes);
        return _picture;
    }

    public void Show(IReadOnlyList<SKRectI> areas)
    {
        var target = SDL_GetWindowSurface(_window);
        if (target is null)
            return;
        var rects = stackalloc SDL_Rect[areas.Count];
        for (var i = 0; i < areas.Count; i++)
        {
            rects[i] = new SDL_Rect { x = areas[i].Left, y = areas[i].Top, w = areas[i].Width, h = areas[i].Height };
            var to = rects[i];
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
}
