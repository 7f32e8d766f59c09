namespace Engine;

/// <summary>Sits on an object and decides whether a press there, or on what lies below it in the tree, can do more than begin a drag.</summary>
public interface IClickFilter
{
    bool TakesClicks { get; }

    /// <summary>A press came while it took none.</summary>
    void OnIgnored();
}
