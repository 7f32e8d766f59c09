namespace Corvane.World;

/// <summary>Shows one of several objects, and maybe another one each time they come into view.</summary>
public sealed class ScreenOffObjectsActive : ScreenOffBase
{
    readonly ScreenOffObjectActiveSetting[] _group;
    readonly float[] _weights;
    ScreenOffObjectActiveSetting? _current;

    public ScreenOffObjectsActive(ScreenOffObjectActiveSetting[] group, Random? random = null) : base(random)
    {
        _group = group;
        _weights = Array.ConvertAll(group, entry => entry.randomValue);
        foreach (var entry in group)
            entry.root?.Active = false;
    }

    /// <param name="root">Null shows nothing in its turn.</param>
    /// <param name="randomValue">Its weight.</param>
    public sealed record ScreenOffObjectActiveSetting(SceneObject? root, float randomValue);

    /// <summary>What is shown when it is switched off stays for good.</summary>
    public override void SetOffScreenEnabled(bool enabled)
    {
        base.SetOffScreenEnabled(enabled);
        if (enabled)
            _current?.root?.Active = false;
        _current = null;
    }

    public override void OnPlay()
    {
        _current?.root?.Active = false;
        int next = Draw(_weights);
        if (next < 0)
            return;
        _current = _group[next];
        _current.root?.Active = true;
    }
}
