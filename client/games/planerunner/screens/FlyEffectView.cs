using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A picture that flies from the plane to a counter.</summary>
public sealed class FlyEffectView : UIComponent, IPoolableView, IUpdate
{
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    Vector2 _spawnPoint, _targetPoint;
    float _flyDuration, _time;

    public FlyEffectView()
    {
        Rect.Size = new(96);
        Children = [_image];
    }

    public Sprite? Icon { set => _image.Show(value); }

    public Action<FlyEffectView>? Arrived { get; init; }

    /// <param name="plane">The position of the plane, in screen pixels.</param>
    /// <param name="target">The component to whose centre the picture flies.</param>
    /// <param name="flyDuration">The duration of the flight, in seconds.</param>
    public void Spawn(Vector2 plane, UIComponent target, float flyDuration)
    {
        var parent = Object.Parent!.Rect;
        parent.FromScreen(plane, out _spawnPoint);
        _targetPoint = target.Rect.In(parent).Center;
        _flyDuration = flyDuration;
        _time = 0;
        Rect.Position = _spawnPoint;
        Object.Active = true;
    }

    public void Hide() => Object.Active = false;

    public void Update()
    {
        _time = MathF.Min(1, _time + App.Clock.Delta / _flyDuration);
        Rect.Position = new(
            float.Lerp(_spawnPoint.X, _targetPoint.X, Ease.InSine.At(_time)),
            float.Lerp(_spawnPoint.Y, _targetPoint.Y, Ease.OutSine.At(_time)));
        if (_time == 1)
            Arrived?.Invoke(this);
    }
}
