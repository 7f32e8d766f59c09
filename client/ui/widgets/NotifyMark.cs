namespace Corvane.Gui;

/// <summary>A small sign in the corner of a button, which tells the player that there is something new.</summary>
public sealed class NotifyMark : UIComponent
{
    public enum Type { Dot, Exclamation, Complete }

    readonly UIComponent[] _states = [new Badge("", radius: 13), new Badge("!", Tone.Honey), Badge.Check()];
    Tween? _hops;

    /// <summary>The turn in which this sign jumps, because the signs on a screen jump one after another. -1 if this sign doesn't jump.</summary>
    int _turn = -1;

    Type _type;

    public NotifyMark()
    {
        Rect.Size = default;
        foreach (var sign in _states)
            Object.AddChild(sign);
        SetActive(Type.Dot, false);
    }

    /// <summary>Shows or hides a sign. Exclamation marks and check marks jump from time to time, dots don't.</summary>
    public void SetActive(Type type, bool visible)
    {
        if (_type == type && Object.Active == visible)
            return;
        _type = type;
        Object.Active = visible;
        _states.ShowOnly(_states[(int)type]);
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

    /// <summary>Returns the first free position in the order in which the signs on a screen jump.</summary>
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
