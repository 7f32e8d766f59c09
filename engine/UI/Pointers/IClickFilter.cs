namespace Engine;

/// <summary>Implemented by components that can forbid clicks on their object and its descendants. Dragging them is still possible.</summary>
public interface IClickFilter
{
    bool TakesClicks { get; }

    /// <summary>Called when the player pressed the object or a descendant while clicks were forbidden.</summary>
    void OnIgnored() { }
}
