using Corvane.World;

namespace Corvane.Farm;

/// <summary>Something that stands in the way on closed land. It goes as soon as the player begins to clear it.</summary>
/// <param name="model">What it looks like.</param>
public sealed class ObstacleBehaviour(string model) : EntityBehaviour
{
    ExpansionBehaviour? _expansion;

    /// <summary>Taps are for the land.</summary>
    public override int tapPriority => IDefaultTapHandler.Untappable;

    protected override async Task OnSpawn()
    {
        _expansion = GameScenePlayerMap.Get(Scene)?.GetExpansion(position);
        if (_expansion is { Locked: false })
        {
            OnExpansionUnlocked();
            return;
        }
        _expansion?.OnUpdateState += OnUpdateState;
        await ReplaceView(model);
    }

    protected override void OnReplaceView() => View!.underVignette = _expansion != null;

    protected override void OnDespawn() => _expansion?.OnUpdateState -= OnUpdateState;

    void OnUpdateState()
    {
        if (_expansion is { Locked: false })
            OnExpansionUnlocked();
    }

    void OnExpansionUnlocked() => Object.Destroy();
}
