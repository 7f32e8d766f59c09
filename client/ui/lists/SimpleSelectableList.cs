namespace Corvane.Gui;

/// <summary>A list in which one element can be selected. When the list shows other data, the element with the same index stays selected.</summary>
public class SimpleSelectableList : SimpleList
{
    public SceneObject? selected { get; private set; }

    public int selectedIndex { get; private set; } = -1;

    /// <summary>Raised before <see cref="SimpleList.OnClickItem"/> with the selected index, or -1 for none, even if the selection stays the same.</summary>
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

    protected override void Handler(SceneObject element)
    {
        SetSelected(element);
        base.Handler(element);
    }

    static void Mark(SceneObject? element, bool isSelected) => element.Alive()?.Get<ISelectableListElement>()?.SetSelected(isSelected);
}
