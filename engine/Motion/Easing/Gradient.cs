namespace Engine;

/// <summary>Colours at positions from 0 to 1, with smooth transitions between them.</summary>
public sealed class Gradient
{
    readonly (float At, Color Color)[] _keys;

    /// <param name="keys">The colours with their positions, sorted by position.</param>
    public Gradient(params ReadOnlySpan<(float At, Color Color)> keys)
    {
        if (keys.IsEmpty)
            throw new ArgumentException("A gradient needs at least one colour.", nameof(keys));
        _keys = keys.ToArray();
    }

    public static implicit operator Gradient(Color color) => new((0, color));

    public Color At(float position)
    {
        for (int i = 0; i < _keys.Length; i++)
            if (position <= _keys[i].At)
                return i == 0 ? _keys[0].Color : Between(_keys[i - 1], _keys[i], position);
        return _keys[^1].Color;
    }

    static Color Between((float At, Color Color) from, (float At, Color Color) to, float position) =>
        Color.Lerp(from.Color, to.Color, (position - from.At) / (to.At - from.At));
}
