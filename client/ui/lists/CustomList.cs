using System.Collections;

namespace Corvane.Gui;

/// <summary>A base class for lists that show one page at a time. The player drags to turn pages. A few elements are reused for all items.</summary>
/// <remarks>This part contains the items and the scroll position. The other part contains drags and animations, which change the position.</remarks>
/// <param name="isVertical">Whether pages move up and down instead of sideways.</param>
public abstract partial class CustomList(bool isVertical) : UIComponent
{
    /// <summary>The event that is dispatched when any list has stopped moving.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    /// <summary>The ratio between the movement of the list and that of the pointer.</summary>
    public float sensitivity { get; set; } = 1;

    /// <summary>Whether the current item is the one nearest to the scroll position. Otherwise, the position is rounded down.</summary>
    public bool switchAtHalf { get; set; } = true;

    public int index { get; private set; }

    public int count => curCollection.Count;

    public IList curCollection { get; private set; } = Array.Empty<object>();

    /// <summary>Whether the current item is the first one.</summary>
    public bool atLowerValue => index < 1;

    /// <summary>Whether at most one item follows the visible ones. So this is already true one item before the end.</summary>
    public bool atUpperValue => index + pitch >= count - 1;

    /// <summary>Shows the item with this index in an element, or hides the element if there is none. Does nothing before <see cref="SetData"/>.</summary>
    protected Action<SceneObject, int> setDataDelegate { get; private set; } = (_, _) => { };

    /// <summary>The scroll position, measured in items. It has a fraction while the list moves.</summary>
    protected float smoothIndex { get; private set; }

    /// <summary>The number of items by which a drag along the whole <see cref="length"/> scrolls the list, if <see cref="sensitivity"/> is 1.</summary>
    protected abstract int mainElementCount { get; }

    /// <summary>The number of items that are visible at the same time.</summary>
    protected virtual int pitch => 1;

    protected virtual bool IsDragAvailable => count > 1;

    /// <summary>The length of the list in its scroll direction, in UI units.</summary>
    protected abstract float length { get; }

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
        SetIndex(Math.Clamp(index, 0, Last));
    }

    /// <summary>Scrolls to an existing item without animation. <see cref="ScrollTo(int)"/> does the same, but also accepts other indices.</summary>
    /// <remarks>If the list is already moving, it continues from here to its old target, so that new data doesn't end the player's swipe.
    /// Overrides must first show the right items in the elements, because this method only moves the elements.</remarks>
    public virtual void SetIndex(int itemIndex)
    {
        index = itemIndex;
        smoothIndex = itemIndex;
        Refresh();
    }

    /// <summary>Scrolls to an item without animation, at most to the last one. Negative indices are ignored.</summary>
    /// <returns>The given index, unchanged.</returns>
    public int ScrollTo(int itemIndex)
    {
        if (itemIndex >= 0)
            SetIndex(Math.Min(itemIndex, Last));
        return itemIndex;
    }

    /// <summary>Scrolls to an item without animation.</summary>
    /// <returns>The index of the item, or -1 if the list doesn't contain it.</returns>
    public int ScrollTo(object item) => ScrollTo(curCollection.IndexOf(item));

    /// <summary>Scrolls to an item with an animation. Negative indices count from the end: -1 is the last item.</summary>
    public void SmoothScrollTo(int itemIndex)
    {
        StartUpdating();
        Snap(Math.Clamp(itemIndex < 0 ? itemIndex + Last + 1 : itemIndex, 0, Last), 0);
    }

    /// <summary>Scrolls to the previous item with an animation. Returns false if the current item is the first one.</summary>
    public bool SwipeLeft() => SwipeTo(index - 1);

    /// <summary>Scrolls to the next item with an animation. Returns false at the end of the list.</summary>
    public bool SwipeRight() => SwipeTo(index + 1);

    /// <summary>Updates the current item and the elements to match <see cref="smoothIndex"/>.</summary>
    /// <remarks>Each call changes the current item by at most one, because <see cref="Rotate"/> replaces one element. Later calls catch up.</remarks>
    protected virtual void Refresh()
    {
        // The player can drag the list a little beyond its ends.
        float margin = switchAtHalf ? .5f : 1;
        smoothIndex = Math.Clamp(smoothIndex, -margin, Last + margin);
        // The current item stays the same within one item's length from here.
        float start = switchAtHalf ? index - .5f : index;
        int direction = smoothIndex < start && index > 0 ? -1 : smoothIndex > start + 1 && index < Last ? 1 : 0;
        if (direction != 0)
        {
            index += direction;
            Rotate(direction);
        }
        PlaceElements();
    }

    /// <summary>Moves the element that has left the view to the other end of the list and shows the next item in it.</summary>
    /// <param name="direction">1 if the list moves forwards, -1 if it moves back.</param>
    protected abstract void Rotate(int direction);

    /// <summary>Moves all elements to their positions for the current <see cref="smoothIndex"/>.</summary>
    protected abstract void PlaceElements();

    bool SwipeTo(int target)
    {
        if (target < 0 || target > Last)
            return false;
        SmoothScrollTo(target);
        return true;
    }
}
