namespace Corvane.World;

/// <summary>Shows one of several objects, and chooses again each time they come into view.</summary>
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

    /// <param name="root">The object to show, or null to show nothing.</param>
    /// <param name="randomValue">The weight of this entry. Entries with a larger weight are chosen more often.</param>
    public sealed record ScreenOffObjectActiveSetting(SceneObject? root, float randomValue);

    /// <summary>Sets whether the visible object can change each time the objects come into view.</summary>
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
