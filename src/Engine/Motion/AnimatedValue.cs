namespace Bandwagon.Engine;

/// <summary>A property of a living object under an animator's hand: it remembers what it was at rest.</summary>
internal sealed class AnimatedValue
{
    private readonly SceneObject _target;
    private readonly AnimatedProperty _property;
    private readonly Image? _image;
    private readonly string _restSprite = "";
    private readonly Vector4 _rest;
    private Vector4 _now;
    private Vector4 _before;

    public AnimatedValue(SceneObject target, string property)
    {
        _target = target;
        _property = AnimatedProperty.All[property];
        _rest = _property.Read(target);
        _now = _property.Neutral ?? _rest;
        if (property == "sprite" && target.GetComponent<Image>() is { } image)
            (_image, _restSprite) = (image, image.Sprite);
    }

    public bool IsAlive => !_target.IsDestroyed;

    /// <summary>A new state begins: its first key may be reached from here.</summary>
    public void Begin() => _before = _now;

    public void Show(AnimationTrack track, float time, bool again)
    {
        var keys = track.Keys;
        var next = 0;
        while (next < keys.Count && keys[next].Time <= time)
            next++;
        var last = next == 0 ? null : keys[next - 1];
        if (_image is not null)
        {
            if (last is not null)
                _image.Sprite = last.Text;
            return;
        }
        var from = last?.Value ?? (again ? keys[^1].Value : _before);
        if (next < keys.Count)
        {
            var start = last?.Time ?? 0;
            from = Vector4.Lerp(from, keys[next].Value, keys[next].Curve((time - start) / (keys[next].Time - start)));
        }
        Set(from);
    }

    public void Rest()
    {
        if (_image is not null)
            _image.Sprite = _restSprite;
        else
            Set(_property.Neutral ?? _rest);
    }

    private void Set(Vector4 value)
    {
        _now = value;
        _property.Write(_target, _rest, value);
    }
}
