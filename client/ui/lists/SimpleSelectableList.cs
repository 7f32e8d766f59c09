namespace Corvane.Gui;

/// <summary>A list with one chosen element. The choice belongs to the place: it stays there when other data come.</summary>
public class SimpleSelectableList : SimpleList
{
    public SceneObject? selected { get; private set; }

    /// <summary>-1 for none.</summary>
    public int selectedIndex { get; private set; } = -1;

    /// <summary>Gets the chosen place, also when it is chosen again. Comes before <see cref="SimpleList.OnClickItem"/>.</summary>
    public event Action<int>? selectionChanged;

    protected override bool HasClickHandler => true;

    public void SetSelected(int index) => SetSelected(index >= 0 && index < instances.Count ? instances[index] : null);

    public void SetSelected(SceneObject? element)
    {
        Mark(selected, false);
        selected = element;
        selectedIndex = element == null ? -1 : IndexOf(element);
        Mark(element, true);
        selectionChanged?.Invoke(selectedIndex);
    }

    public override SceneObject GetOrAddElement(int index)
    {
        var element = base.GetOrAddElement(index);
        Mark(element, index == selectedIndex);
        return element;
    }

    protected override void Handler()
    {
        SetSelected(ClickedElement());
        base.Handler();
    }

    static void Mark(SceneObject? element, bool isSelected) => element.Alive()?.Get<ISelectableListElement>()?.SetSelected(isSelected);
}
