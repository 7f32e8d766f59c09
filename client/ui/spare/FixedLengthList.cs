namespace Corvane.Gui;

/// <summary>A list whose elements are there from the start: its own children. What they have no room for isn't shown.</summary>
public sealed class FixedLengthList : SimpleList
{
    protected override int capacity => Children.Count;

    protected override SceneObject Instantiate(int index) => Children[index];

    protected override void OnInit()
    {
        foreach (var child in Children)
            child.Active = false;
    }
}
