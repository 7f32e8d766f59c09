namespace Corvane.Games;

/// <summary>A view that is put away when it isn't needed, and shown again later.</summary>
public interface IPoolableView
{
    void Hide();
}

/// <summary>Keeps views that come and go all the time, so that a running game makes no new ones.</summary>
/// <param name="create">Makes one more.</param>
public sealed class ViewPool<TView>(Func<TView> create) where TView : class, IPoolableView
{
    readonly Stack<TView> _pool = [];

    /// <summary>From now on so many can be shown at once without a new one. All of them are there for a frame: what is shown for the first time takes memory.</summary>
    public async Task Prepare(int count)
    {
        var missing = new TView[Math.Max(0, count - _pool.Count)];
        for (int i = 0; i < missing.Length; i++)
            missing[i] = create();
        await Wait.NextFrame;
        foreach (var view in missing)
            RemoveObject(view);
    }

    public TView CreateObject() => _pool.TryPop(out var view) ? view : create();

    public void RemoveObject(TView view)
    {
        view.Hide();
        _pool.Push(view);
    }
}
