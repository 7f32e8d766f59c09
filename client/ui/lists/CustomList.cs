namespace Corvane.Gui;

/// <summary>A base class for lists that show one page at a time. The player drags to turn pages. A few elements are reused for all items.</summary>
/// <remarks>This part contains the items and the scroll position. The parts Dragging and Scrolling move the list.</remarks>
/// <param name="isVertical">Whether pages move up and down instead of sideways.</param>
public abstract partial class CustomList(bool isVertical) : UIComponent
{
    /// <summary>Whether the current item is the one nearest to the scroll position. Otherwise, the position is rounded down.</summary>
    public bool switchAtHalf { get; set; } = true;

    public int index { get; private set; }

    public int count => curCollection.Count;

    public System.Collections.IList curCollection { get; private set; } = Array.Empty<object>();

    public bool atLowerValue => index < 1;

    /// <summary>Whether at most one item follows the visible ones. So this is already true one item before the end.</summary>
    public bool atUpperValue => index + pitch >= count - 1;

    protected bool IsVertical => isVertical;

    /// <summary>Shows the item with this index in an element, or hides the element if there is none. Does nothing before <see cref="SetData"/>.</summary>
    protected Action<SceneObject, int> setDataDelegate { get; private set; } = (_, _) => { };

    /// <summary>The scroll position, measured in items. It has a fraction while the list moves.</summary>
    protected float smoothIndex { get; private set; }

    /// <summary>The number of items that are visible at the same time.</summary>
    protected virtual int pitch => 1;

    /// <summary>The index of the current item when the list has been scrolled to its end.</summary>
    int Last => Math.Max(0, count - pitch);

    public void SetData<T>(IEnumerable<T> items)
    {
        var data = items.ToArray();
        curCollection = data;
        setDataDelegate = (element, itemIndex) =>
        {
            element.Active = itemIndex >= 0 && itemIndex < data.Length;
            if (element.Active)
                element.Get<IDataView<T>>()?.SetData(data[itemIndex]);
        };
        SetIndex(index);
    }

    /// <summary>Scrolls to an item without animation. An index beyond the ends of the list leads to the first or the last item.</summary>
    /// <remarks>If the list is already moving, it continues from here to its old target, so that new data doesn't end the player's swipe.</remarks>
    public void SetIndex(int itemIndex)
    {
        index = Math.Clamp(itemIndex, 0, Last);
        smoothIndex = index;
        ShowItems();
        Refresh();
    }

    /// <summary>Does the same as <see cref="SetIndex"/>, but ignores negative indices, which mean that an item wasn't found.</summary>
    /// <returns>The given index, unchanged.</returns>
    public int ScrollTo(int itemIndex)
    {
        if (itemIndex >= 0)
            SetIndex(itemIndex);
        return itemIndex;
    }

    /// <summary>Scrolls to an item without animation. Does nothing if the list doesn't contain it.</summary>
    /// <returns>The index of the item, or -1.</returns>
    public int ScrollTo(object item) => ScrollTo(curCollection.IndexOf(item));

    /// <summary>Updates the current item and the elements to match <see cref="smoothIndex"/>.</summary>
    /// <remarks>Each call changes the current item by at most one, because <see cref="Rotate"/> replaces one element. Later calls catch up.</remarks>
    protected virtual void Refresh()
    {
        // The player can drag the list a little beyond its ends.
        float margin = switchAtHalf ? .5f : 1;
        smoothIndex = Math.Clamp(smoothIndex, -margin, Last + margin);
        // The current item stays the same between these positions. For item 2, for example, they are 1.5 and 2.5, or 2 and 3.
        float min = switchAtHalf ? index - .5f : index, max = min + 1;
        int direction = smoothIndex < min ? -1 : smoothIndex > max ? 1 : 0;
        int next = Math.Clamp(index + direction, 0, Last);
        if (next != index)
        {
            index = next;
            Rotate(direction);
        }
        PlaceElements();
    }

    /// <summary>Shows the current item and its neighbours in the elements.</summary>
    protected abstract void ShowItems();

    /// <summary>Moves the element that has left the view to the other end of the list and shows a new item in it.</summary>
    /// <param name="direction">1 if the list moves forwards, -1 if it moves back.</param>
    protected abstract void Rotate(int direction);

    /// <summary>Moves all elements to their positions for the current <see cref="smoothIndex"/>.</summary>
    protected abstract void PlaceElements();
}
