namespace Corvane.Gui.Shell;

/// <summary>A list of icons on the main screen, such as those of quests. While a click is being handled, further clicks are ignored.</summary>
public sealed class IconList<T> : SimpleList
{
    readonly Func<T, Task> _open;
    readonly NestedLock _busy = new();
    T[] _things = [];

    /// <param name="open">Opens an item when its icon is clicked. The task completes when the player is done with the item.</param>
    public IconList(Func<T, Task> open)
    {
        _open = open;
        OnClickItem = index => Open(_things[index]).Forget();
    }

    public void Show(IEnumerable<T> things)
    {
        _things = [.. things];
        SetData(_things);
    }

    async Task Open(T thing)
    {
        if (_busy.Locked)
            return;
        using (_busy.Lock())
            await _open(thing);
    }
}
