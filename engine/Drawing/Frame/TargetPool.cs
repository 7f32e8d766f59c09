namespace Engine;

/// <summary>Targets for a moment's use. One that nobody took for a while is freed.</summary>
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

    /// <summary>False when the target must be freed after all.</summary>
    public bool TakeBack(RenderTarget target)
    {
        if (_closed)
            return false;
        _free.Add((target, _frame));
        return true;
    }

    /// <summary>Once a frame.</summary>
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
