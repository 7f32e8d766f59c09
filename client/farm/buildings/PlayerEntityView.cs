using Corvane.World;
using static Corvane.World.ScreenOffAnimator;

namespace Corvane.Farm;

/// <summary>The view of a farm building. Its model can have parts that appear only when it is finished, only on closed land, or only on open land.</summary>
public sealed class PlayerEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>The animations of a workshop: work or, less often, an open door. Each time the building comes into view, a random one starts.</summary>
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

    /// <summary>Sets whether the building switches to a random animation each time it comes into view.</summary>
    public void SetOffScreenAnimEnabled(bool enabled) => _screenOffAnimator?.SetOffScreenEnabled(enabled);

    public override void UpdateState()
    {
        // When the game ends, models can still be loading, but there is no profile any more.
        if (parts != null && PlayerMap.InstanceReadonly is not null && Object.GetAbove<BuildingEntityBehaviour>() is { } building)
            SetParts(building.IsBuilt);
        base.UpdateState();
    }

    protected override void OnCreate()
    {
        if (Model.GetBelow<FBXAnimationController>() is not { } animation
            || !screenOffAnimatorSettings.offScreenAnimationsSettings.All(entry => animation.FindState(entry.animation) != null))
            return;
        _screenOffAnimator = new(screenOffAnimatorSettings, animation);
        var cullingGroup = Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Radius = Bounds.Size.Length() / 2 });
        _screenOffAnimator.SubscribeToCullingGroup(cullingGroup);
    }

    void SetParts(bool state) => parts?.Active = state;
}
