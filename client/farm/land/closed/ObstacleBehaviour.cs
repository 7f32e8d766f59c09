using Corvane.World;

namespace Corvane.Farm;

/// <summary>A large object on closed land, such as an old cart. It disappears when the player begins to clear the land.</summary>
public sealed class ObstacleBehaviour(string model) : EntityBehaviour
{
    ExpansionBehaviour? _expansion;

    /// <summary>The object can't be tapped, so that taps reach the land.</summary>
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
