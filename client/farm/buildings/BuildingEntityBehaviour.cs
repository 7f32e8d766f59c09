using Corvane.World;

namespace Corvane.Farm;

/// <summary>A building of the farm. It is a construction site with a timer first, and can be used when it is finished.</summary>
/// <remarks>This part contains the building's state and reactions. Other parts contain the construction, its site, and the quests that wait here.</remarks>
public partial class BuildingEntityBehaviour : PlayerEntityBehaviour, ISpeedable
{
    public BuildingEntityBehaviour() => Sign = new(this);

    public PlayerBuilding? profileBuilding => profileEntity as PlayerBuilding;

    /// <summary>The piece of land at the building's <see cref="PlayerEntityBehaviour.position"/>, or null outside the farm's land.</summary>
    public ExpansionBehaviour? Expansion => GameScenePlayerMap.Get(Scene)?.GetExpansion(position);

    /// <summary>Whether the building is finished. Also true while the player is still choosing a position for a new one.</summary>
    public bool IsBuilt => profileBuilding is not { IsBuilt: false };

    /// <summary>Whether the building isn't on closed land. The configuration can place some there.</summary>
    public bool Unlocked => Expansion?.Unlocked != false;

    public bool UnlockedAndBuilt => Unlocked && IsBuilt;

    /// <summary>Whether the building is under construction. When the time is over, this stays true until a click finishes the construction.</summary>
    public bool BuildInProgress => profileBuilding is { BuildInProgress: true };

    public override int tapPriority => Unlocked ? base.tapPriority : IDefaultTapHandler.Untappable;

    /// <summary>The height at which signs appear above the building's position, in world units.</summary>
    internal float SignHeight => MathF.Max(View.Alive()?.Bounds.Max.Y ?? 0, Data.height) + .2f;

    /// <summary>The sign that shows what is waiting for the player at this building.</summary>
    protected EntitySign Sign { get; }

    /// <summary>Darkens the building if its land is closed, and switches to the parts of its model that are meant for closed land.</summary>
    public virtual void SetLockedState(bool isLocked) => (View.Alive() as PlayerEntityView)?.SetLockedState(isLocked);

    protected override EntityView CreateView(SceneObject model)
    {
        var view = new PlayerEntityView(model);
        view.SetLockedState(Expansion?.Locked == true);
        return view;
    }

    /// <summary>Starts a construction that hasn't begun, or finishes one that takes no time. Called once, before the building enters the scene.</summary>
    protected override void OnSetup()
    {
        bool hasNoDuration = profileBuilding is { IsBuilt: false, buildDuration.IsZero: true };
        // If the clock was set back, the construction ends in the future, so the server would reject the request.
        if (hasNoDuration && (!BuildInProgress || CanFinishBuild))
            Build().Forget();
    }

    protected override async Task OnSpawn()
    {
        await base.OnSpawn();
        // The game may have restarted while the model was loading.
        if (IsDestroyed)
            return;
        if (IsBuilt)
            OnBuilt();
        FollowQuests();
    }

    /// <summary>Called when the building can be used: when it appears in the scene, or when its construction has ended.</summary>
    protected virtual void OnBuilt() { }

    /// <summary>Called when the player clicks the finished building.</summary>
    protected virtual void OnTapBuilt() { }

    protected sealed override async Task OnTap()
    {
        OnTapSound();
        View.Alive()?.PlayClickAnim();
        if (TryStartQuest())
            return;
        if (IsBuilt)
            OnTapBuilt();
        else
            await OnTapBuildProgress();
    }
}
