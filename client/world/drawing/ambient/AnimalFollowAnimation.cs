namespace Corvane.World;

/// <summary>Lets an animal look at the player's pointer as long as it is held down. It is switched on while there is something to look at.</summary>
public sealed class AnimalFollowAnimation : Component, ILateUpdate
{
    /// <summary>A neck turns no further, in degrees.</summary>
    const float MostTurn = 70;

    Quaternion _rest;

    public required FBXAnimationController animator { get; init; }

    /// <summary>Its front looks against its z, as that of all models.</summary>
    public required SceneObject headBone { get; init; }

    /// <summary>Only some animals have eyes that turn by themselves.</summary>
    public SceneObject? eyeLeftBone { get; init; }

    /// <inheritdoc cref="eyeLeftBone"/>
    public SceneObject? eyeRightBone { get; init; }

    /// <summary>How far before the animal, towards the player, lies what it looks at.</summary>
    public float headTargetOffset { get; init; } = 2.6f;

    public float eyeTargetOffset { get; init; } = 2;

    /// <summary>How far below the pointer.</summary>
    public float headYOffset { get; init; } = .2f;

    public float eyeYOffset { get; init; } = .2f;

    /// <summary>Of models that look elsewhere, in degrees.</summary>
    public float rotationAroundY { get; init; }

    /// <summary>Animals that eat look at nobody.</summary>
    public bool IsAnimationEnabled { get; set; } = true;

    public bool isFollowing { get; private set; }

    void ILateUpdate.LateUpdate()
    {
        if (IsAnimationEnabled && WorldController.Touch is { } point)
        {
            if (!isFollowing)
                _rest = headBone.Rotation;
            isFollowing = true;
            animator.PauseAt(0);
            FollowToTarget(point);
        }
        else if (isFollowing)
            // Else it would stay frozen for as long as it has nothing else to do.
            StopFollowing();
    }

    /// <param name="point">Of the screen.</param>
    public void FollowToTarget(Vector2 point)
    {
        Look(headBone, point, headTargetOffset, headYOffset);
        if (eyeLeftBone != null)
            Look(eyeLeftBone, point, eyeTargetOffset, eyeYOffset);
        if (eyeRightBone != null)
            Look(eyeRightBone, point, eyeTargetOffset, eyeYOffset);
    }

    protected override void OnDisable()
    {
        if (isFollowing)
            StopFollowing();
    }

    /// <summary>A herd doesn't go on as one.</summary>
    void StopFollowing()
    {
        isFollowing = false;
        headBone.Rotation = _rest;
        if (IsAnimationEnabled)
            animator.PlayAt(MathUtils.Random(10));
    }

    void Look(SceneObject bone, Vector2 point, float offset, float below)
    {
        if (Cameras.Instance?.TerrainCamera is not { } camera)
            return;
        var from = bone.WorldPosition;
        // On the plane through the animal that faces the player, and some way before it.
        var target = camera.ScreenToWorld(point, Vector3.Dot(from - camera.Object.WorldPosition, camera.Object.Forward)) - camera.Object.Forward * offset - new Vector3(0, below, 0);
        var wanted = Rotation.Look(from - target) * Rotation.FromDegrees(0, rotationAroundY, 0);
        bone.WorldRotation = Turning.Towards(bone.Parent!.WorldRotation, wanted, MostTurn);
    }
}
