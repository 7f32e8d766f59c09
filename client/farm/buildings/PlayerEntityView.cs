using Corvane.World;
using static Corvane.World.ScreenOffAnimator;

namespace Corvane.Farm;

/// <summary>The view of a farm building. It changes with the state of the building and of its land, and can have random animations.</summary>
public sealed class PlayerEntityView(SceneObject model) : EntityView(model)
{
    /// <summary>The animations of a busy workshop: work or, less often, an open door. Each time the building comes into view, a random one starts.</summary>
    static readonly ScreenOffAnimatorSettings screenOffAnimatorSettings = new(OffScreenAlgorithm.Random, new("working", 3), new("airing", 1));

    /// <summary>Switches between the animations of a busy workshop. Null for other buildings.</summary>
    ScreenOffAnimator? _screenOffAnimator;

    // Parts of the model, which have the same names there. Null if the model doesn't have them.
    SceneObject? parts => FindPart("parts"); // visible only beside a finished building, such as the sacks of a mill
    SceneObject? lockedView => FindPart("lockedView"); // visible on closed land, instead of unlockedView
    SceneObject? unlockedView => FindPart("unlockedView");

    /// <summary>Sets whether the building is on closed land. It is then darker, and can show another part of its model.</summary>
    public void SetLockedState(bool isLocked)
    {
        underVignette = isLocked;
        if (lockedView is not { } closed || unlockedView is not { } open)
            return; // the model is the same on closed land
        closed.Active = isLocked;
        open.Active = !isLocked;
        UpdateState(); // updates the area that can be clicked, because the two parts can differ in size
    }

    /// <summary>Sets whether a workshop switches to a random animation each time it comes into view. Does nothing for other buildings.</summary>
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
        // Only the models of workshops have this animation.
        if (Model.GetBelow<FBXAnimationController>() is not { } animation || animation.FindState("airing") == null)
            return;
        _screenOffAnimator = new(screenOffAnimatorSettings, animation);
        var cullingGroup = Object.Add(new VisibilityArea { Camera = Cameras.Instance?.TerrainCamera, Radius = Bounds.Size.Length() / 2 });
        _screenOffAnimator.SubscribeToCullingGroup(cullingGroup);
    }

    void SetParts(bool isBuilt) => parts?.Active = isBuilt;
}
