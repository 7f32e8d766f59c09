namespace Corvane.Gui;

/// <summary>A list in which one element can be selected. The element stays selected when it shows other data, and even while it is hidden.</summary>
public class SimpleSelectableList : SimpleList
{
    public SceneObject? selected { get; private set; }

    public int selectedIndex => selected == null ? -1 : IndexOf(selected);

    /// <summary>Raised whenever the selection is set, even to the same element. The value is the selected index, or -1 for none.</summary>
    public event Action<int>? selectionChanged;

    protected override bool HasClickHandler => true;

    /// <summary>Selects the element with this index. If there is none, as for -1, nothing is selected any more.</summary>
    public void SetSelected(int index) => SetSelected(GetElement(index)?.Object);

    public void SetSelected(SceneObject? element)
    {
        Mark(selected, false);
        selected = element;
        Mark(element, true);
        selectionChanged?.Invoke(selectedIndex);
    }

    public override SceneObject GetOrAddElement(int index)
    {
        var element = base.GetOrAddElement(index);
        Mark(element, element == selected);
        return element;
    }

    protected override void Handler(SceneObject element)
    {
        SetSelected(element);
        base.Handler(element);
    }

    static void Mark(SceneObject? element, bool isSelected) => element.Alive()?.Get<ISelectableListElement>()?.SetSelected(isSelected);
}
