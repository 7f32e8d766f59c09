namespace Corvane.Games;

/// <summary>A view that can be hidden and reused later.</summary>
public interface IPoolableView
{
    void Hide();
}

/// <summary>Keeps hidden views for reuse, so that a running game doesn't create new ones all the time.</summary>
/// <param name="mostIdle">The maximum number of hidden views. Further ones are destroyed.</param>
public sealed class ViewPool<TView>(Func<TView> create, int mostIdle = int.MaxValue) where TView : Component, IPoolableView
{
    readonly Stack<TView> _pool = [];

    /// <summary>Creates views in advance, and draws them for one frame. Their first drawing allocates memory, which must not happen during a race.</summary>
    /// <param name="count">The number of views that will be needed at the same time.</param>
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
        if (_pool.Count < mostIdle)
            _pool.Push(view);
        else
            view.DestroyObject();
    }
}
