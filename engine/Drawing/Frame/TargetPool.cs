namespace Engine;

/// <summary>Lends render targets for a short time and reuses them. A target that isn't borrowed for a while is freed.</summary>
sealed class TargetPool : IDisposable
{
    const int FramesToKeep = 60;

    readonly List<(RenderTarget Target, int Since)> _free = [];
    int _frame;
    bool _closed;

    public RenderTarget Borrow(int width, int height, TargetFormat format)
    {
        for (int i = _free.Count - 1; i >= 0; i--)
            if (_free[i].Target is var target && target.Size == (width, height) && target.Format == format)
            {
                _free.RemoveAt(i);
                target.Revive();
                return target;
            }
        return new(width, height, format) { Name = "Borrowed", Pool = this };
    }

    /// <summary>Takes back a disposed target. Returns false if the pool is closed; the caller must then free the target.</summary>
    public bool TakeBack(RenderTarget target)
    {
        if (_closed)
            return false;
        _free.Add((target, _frame));
        return true;
    }

    /// <summary>Frees the targets that haven't been borrowed for a while. Call this once per frame.</summary>
    public void FreeUnused()
    {
        _frame++;
        for (int i = _free.Count - 1; i >= 0; i--)
            if (_frame - _free[i].Since > FramesToKeep)
            {
                _free[i].Target.Free();
                _free.RemoveAt(i);
            }
    }

    public void Dispose()
    {
        _closed = true;
        foreach (var (target, _) in _free)
            target.Free();
        _free.Clear();
    }
}
