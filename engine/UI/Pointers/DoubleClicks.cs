namespace Engine;

/// <summary>Recognises double clicks among the clicks that an object has answered.</summary>
/// <remarks>No click belongs to two double clicks. So of four quick clicks, the second and the fourth complete one.</remarks>
public sealed class DoubleClicks
{
    double _lastTime = double.NegativeInfinity;

    /// <summary>Whether the last click has completed a double click.</summary>
    public bool IsDouble { get; private set; }

    /// <summary>Whether a click at this moment would complete a double click.</summary>
    public bool WouldBeDouble => WouldBeQuick && !IsDouble;

    /// <summary>Whether a click at this moment would quickly follow the last one, which may have completed a double click already.</summary>
    public bool WouldBeQuick => App.Pointers.IsSecondClick(_lastTime);

    /// <summary>Adds a click at this moment.</summary>
    public void Add()
    {
        IsDouble = WouldBeDouble;
        _lastTime = App.Pointers.Now;
    }
}
