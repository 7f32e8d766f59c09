namespace Corvane.Gui.Shell;

/// <summary>Pictures at the edge of the main screen, for what the player may turn to. While they do, the whole list is out of sight.</summary>
public sealed class IconList<T> : SimpleList
{
    readonly Func<T, Task> _open;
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
        Object.Active = false;
        try
        {
            await _open(thing);
        }
        finally
        {
            if (!IsDestroyed)
                Object.Active = true;
        }
    }
}
