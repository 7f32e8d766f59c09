namespace Corvane.Gui;

/// <summary>What a gesture on a list turned out to be.</summary>
public enum DragType
{
    /// <summary>Nothing so far. If it stays so, it is a tap.</summary>
    NoDrag,
    Scroll,
    DragItem,

    /// <summary>Somebody else has taken it over.</summary>
    Stopped,
}
