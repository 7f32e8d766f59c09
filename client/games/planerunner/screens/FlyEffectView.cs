using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A picture that flies from the plane to a counter. Its owner keeps it in a pool, and takes it back when it has arrived.</summary>
public sealed class FlyEffectView : UIComponent, IPoolableView, IUpdate
{
    readonly Image _image = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    Vector2 _spawnPoint, _targetPoint;
    float _flyDuration, _progress;

    public FlyEffectView()
    {
        Rect.Size = new(96);
        Children = [_image];
    }

    public Sprite? Icon { set => _image.Show(value); }

    /// <summary>Called at the end of each flight, when the picture has disappeared.</summary>
    public required Action<FlyEffectView> Arrived { get; init; }

    /// <param name="plane">The position of the plane, in screen pixels.</param>
    /// <param name="target">The component to whose centre the picture flies.</param>
    /// <param name="flyDuration">The duration of the flight, in seconds.</param>
    public void Spawn(Vector2 plane, UIComponent target, float flyDuration)
    {
        var parent = Object.Parent!.Rect;
        parent.FromScreen(plane, out _spawnPoint);
        _targetPoint = target.Rect.In(parent).Center;
        _flyDuration = flyDuration;
        _progress = 0;
        Rect.Position = _spawnPoint;
        Object.Active = true;
    }

    public void Hide() => Object.Active = false;

    public void Update()
    {
        _progress = MathF.Min(1, _progress + App.Clock.Delta / _flyDuration);
        // The flight is curved: x changes slowly at first, and y quickly.
        Rect.Position = new(
            float.Lerp(_spawnPoint.X, _targetPoint.X, Ease.InSine.At(_progress)),
            float.Lerp(_spawnPoint.Y, _targetPoint.Y, Ease.OutSine.At(_progress)));
        if (_progress < 1)
            return;
        Hide();
        Arrived(this);
    }
}
