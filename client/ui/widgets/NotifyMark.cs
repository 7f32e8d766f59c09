using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A small sign on a corner that there is something to see.</summary>
public sealed class NotifyMark : UIComponent
{
    public enum Type { Dot, Exclamation, Complete }

    readonly UIComponent[] _states = [new Badge("", radius: 13), new Badge("!", Tone.Honey), Badge.Check()];
    Tween? _hops;
    Type _type;

    public NotifyMark()
    {
        Rect.Size = default;
        foreach (var sign in _states)
            Object.AddChild(sign);
        SetActive(Type.Dot, false);
    }

    /// <summary>A dot stands still; the others hop now and then.</summary>
    public void SetActive(Type type, bool visible)
    {
        if (_type == type && Object.Active == visible)
            return;
        _type = type;
        Object.Active = visible;
        for (int i = 0; i < _states.Length; i++)
            _states[i].Object.Active = i == (int)type;
        if (Object.IsLive)
            Animate();
    }

    protected override void OnEnable() => Animate();

    protected override void OnDisable() => _hops?.Kill();

    void Animate()
    {
        _hops?.Kill();
        _hops = _type == Type.Dot ? null : _states[(int)_type].Hop();
    }
}
