using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>A small sign on a corner that there is something to see.</summary>
public sealed class NotifyMark : UIComponent
{
    public enum Type { Dot, Exclamation, Complete }

    readonly UIComponent[] _states = [new Badge("", radius: 13), new Badge("!", Tone.Honey), Badge.Check()];
    Tween? _hops;

    /// <summary>To hop; -1 while it stands still.</summary>
    int _turn = -1;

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

    protected override void OnDisable() => Stop();

    void Animate()
    {
        Stop();
        if (_type == Type.Dot)
            return;
        _turn = FindTurn();
        _hops = _states[(int)_type].HopInTurn(_turn);
    }

    void Stop()
    {
        _hops?.Kill();
        _turn = -1;
    }

    /// <summary>The first that no other sign of the same screen has.</summary>
    int FindTurn()
    {
        var taken = new HashSet<int>();
        if (Object.GetAbove<UIScreen>() is { } screen)
            foreach (var other in screen.Object.AllBelow<NotifyMark>())
                taken.Add(other._turn);
        int turn = 0;
        while (taken.Contains(turn))
            turn++;
        return turn;
    }
}
