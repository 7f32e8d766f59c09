using Corvane.Modules;
using Corvane.World;
using static Corvane.World.ScreenOffAnimator;

namespace Corvane.Farm;

/// <summary>
/// How a building of the farm looks. Its model may have parts that are only seen when it is built, such as goods before the
/// door, and others for closed land, such as boards before the windows.
/// </summary>
public sealed class PlayerEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>Whenever the player comes back to a workshop, its door may stand open.</summary>
    static readonly ScreenOffAnimatorSettings screenOffAnimatorSettings = new(OffScreenAlgorithm.Random, new("working", 3), new("airing", 1));

    ScreenOffAnimator? _screenOffAnimator;

    SceneObject? parts => FindPart("parts");

    SceneObject? lockedView => FindPart("lockedView");

    SceneObject? unlockedView => FindPart("unlockedView");

    public void SetLockedState(bool isLocked)
    {
        underVignette = isLocked;
        if (lockedView is not { } closed || unlockedView is not { } open)
            return;
        (closed.Active, open.Active) = (isLocked, !isLocked);
        UpdateState();
    }

    /// <summary>It may do something else whenever it comes into view again.</summary>
    public void SetOffScreenAnimEnabled(bool enabled) => _screenOffAnimator?.SetOffScreenEnabled(enabled);

    public override void UpdateState()
    {
        // What still loads when the game ends asks in vain.
        if (parts != null && PlayerMap.InstanceReadonly is not null && Object.GetAbove<BuildingEntityBehaviour>() is { } building)
            SetParts(building.IsBuilt);
        base.UpdateState();
    }

    protected override void OnCreate()
    {
        if (Model.GetBelow<FBXAnimationController>() is not { } animation || !screenOffAnimatorSettings.offScreenAnimationsSettings.All(entry => animation.FindState(entry.animation) != null))
            return;
        _screenOffAnimator = new(screenOffAnimatorSettings, animation);
        var cullingGroup = Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Radius = Bounds.Size.Length() / 2 });
        _screenOffAnimator.SubscribeToCullingGroup(cullingGroup);
    }

    void SetParts(bool state) => parts?.Active = state;
}
