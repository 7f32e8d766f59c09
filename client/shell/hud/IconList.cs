namespace Corvane.Gui.Shell;

/// <summary>Pictures at the edge of the main screen, for what the player may turn to. While they do, a second click opens nothing else.</summary>
public sealed class IconList<T> : SimpleList
{
    readonly Func<T, Task> _open;
    readonly NestedLock _busy = new();
    T[] _things = [];

    /// <param name="open">Ends when the player is done with it.</param>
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
