namespace Corvane.World;

/// <summary>Makes an animal look at the pointer while the player presses something. Enable it only while the animal may look around.</summary>
public sealed class AnimalFollowAnimation : Component, ILateUpdate
{
    /// <summary>The maximum angle by which the head and eyes turn, in degrees.</summary>
    const float MostTurn = 70;

    Quaternion _rest;

    public required FBXAnimationController animator { get; init; }

    /// <summary>The bone of the head. Its front faces its negative z direction, as in all models.</summary>
    public required SceneObject headBone { get; init; }

    /// <summary>The bone of an eye, or null if the model's eyes don't move.</summary>
    public SceneObject? eyeLeftBone { get; init; }

    /// <inheritdoc cref="eyeLeftBone"/>
    public SceneObject? eyeRightBone { get; init; }

    /// <summary>The distance from the head to the point at which it looks, measured towards the camera, in world units.</summary>
    public float headTargetOffset { get; init; } = 2.6f;

    public float eyeTargetOffset { get; init; } = 2;

    /// <summary>How far below the pointer the animal looks, in world units.</summary>
    public float headYOffset { get; init; } = .2f;

    public float eyeYOffset { get; init; } = .2f;

    /// <summary>An extra rotation of the head and the eyes around their y axis, in degrees.</summary>
    public float rotationAroundY { get; init; }

    /// <summary>Whether the animal may look at the pointer. Set to false, for example, while it eats.</summary>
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
            StopFollowing();
    }

    /// <param name="point">The position to look at, in screen pixels.</param>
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

    /// <summary>Continues the normal animation, from a random time, so that the animals of a herd don't move in step.</summary>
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
        // Moves the target closer to the camera, so that the animal looks towards the player.
        var target = camera.ScreenToWorld(point, Vector3.Dot(from - camera.Object.WorldPosition, camera.Object.Forward))
            - camera.Object.Forward * offset
            - new Vector3(0, below, 0);
        var wanted = Rotation.Look(from - target) * Rotation.FromDegrees(0, rotationAroundY, 0);
        bone.WorldRotation = LimitedStep.Towards(bone.Parent!.WorldRotation, wanted, MostTurn);
    }
}
