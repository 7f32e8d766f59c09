namespace Corvane.Gui;

/// <summary>A list that uses its existing children as elements and never creates others. Items beyond the last child aren't shown.</summary>
public sealed class FixedLengthList : SimpleList
{
    protected override SceneObject Instantiate(int index) => Children[index];

    protected override void OnInit()
    {
        foreach (var child in Children)
            child.Active = false;
    }

    protected override IEnumerable<T> GetFitting<T>(IEnumerable<T> items)
    {
        T[] all = [.. items];
        if (all.Length > Children.Count)
            Log.Warning($"The list has only {Children.Count} elements, so further items aren't shown.", this);
        return all.Take(Children.Count);
    }
}
