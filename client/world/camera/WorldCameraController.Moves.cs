namespace Corvane.World;

// The movements that the game starts, and the glide after a drag. Their routines yield the view for each frame.
public sealed partial class WorldCameraController
{
    /// <summary>Moves the camera smoothly to a position. Replaces any movement that is still running. The player can't move the camera until the end.</summary>
    /// <param name="worldPosition">The new centre of the view.</param>
    /// <param name="customSize">Half the height of the view at the end, in world units. Null keeps the current size.</param>
    /// <param name="clampPosition">Whether the view stays within the limits of the scene.</param>
    /// <param name="offset">A distance that is added to the position, in cells.</param>
    /// <param name="onUpdate">Called in each frame with the distance that the view moves, in world units.</param>
    /// <param name="ease">How the movement speeds up and slows down.</param>
    /// <returns>Completes when the move has ended or was replaced.</returns>
    public IAwaitable MoveCameraTo(Vector3 worldPosition, float? customSize = null, bool clampPosition = true, Vector2 offset = default,
        Action<Vector3>? onUpdate = null, Ease ease = Ease.InOutQuad)
    {
        var target = FieldSpace.FromWorld(worldPosition) + offset;
        float size = ClampSize(customSize ?? Size);
        if (clampPosition)
            target = _limits.ClampPosition(target, size);
        var ended = new CallbackAwaitable();
        RunControl(new(ControlCoroutineType.Move, Move(new(target, size), maxMoveTime: 1.2f, static () => App.Clock.Delta, ease, onUpdate), ended));
        return ended;
    }

    /// <summary>Moves the camera quickly for a panel that would cover something. A press pauses the move, and a drag or zoom ends it.</summary>
    public void Nudge(Vector3 worldPosition)
    {
        float size = ClampSize(Size);
        var target = _limits.ClampPosition(FieldSpace.FromWorld(worldPosition), size);
        RunControl(new(ControlCoroutineType.Nudge, Move(new(target, size), maxMoveTime: .3f, GetTime)));

        // Unlike Delta, RealDelta has no upper limit. So the move stays short even if frames are slow.
        static float GetTime() => WorldController.Touch == null ? App.Clock.RealDelta : 0;
    }

    /// <summary>Moves the camera along a path, at an average speed in world units per second.</summary>
    /// <remarks>The sizes at the start and at the end are half the height of the view. Null means the current size.</remarks>
    public async Task MoveCameraPath(IReadOnlyList<Vector3> path, float speed, float? fromSize = null, float? toSize = null, Ease ease = Ease.Linear)
    {
        if (path.Count == 0 || speed <= 0)
            return;
        var ended = new CallbackAwaitable();
        var curve = new PointsCurve(startNode: null, endNode: null, [.. path]);
        var frames = MoveAlong(curve, Utils.GetMoveDuration(path, speed), ClampSize(fromSize ?? Size), ClampSize(toSize ?? Size), ease);
        RunControl(new(ControlCoroutineType.MovePath, frames, ended));
        await ended;
    }

    /// <summary>Keeps an object at the centre of the view until <see cref="StopControl()"/> is called or another movement begins.</summary>
    public void StartCameraFollow(SceneObject target) => RunControl(new(ControlCoroutineType.Follow, Follow(target)));

    /// <summary>Moves the view at a constant speed, in cells per second, until it stops at the edge of the land. Then calls back.</summary>
    public void MoveCameraToEdge(Vector2 velocity, Action? onComplete = null) =>
        RunControl(new(ControlCoroutineType.MoveToEdge, Glide(velocity, decelerates: false, onComplete)));

    /// <summary>Moves in a straight line to another view. The duration depends on the distance, up to a maximum in seconds.</summary>
    /// <param name="getTime">Returns the duration of the current frame, in seconds. 0 pauses the move.</param>
    IEnumerator<View> Move(View to, float maxMoveTime, Func<float> getTime, Ease ease = Ease.InOutQuad, Action<Vector3>? onUpdate = null)
    {
        var from = new View(Focus, Size);
        float duration = MathF.Min(GetMoveTime(from, to), maxMoveTime), time = 0;
        do
        {
            time += getTime();
            float progress = time < duration ? ease.At(time / duration) : 1;
            var focus = Vector2.Lerp(from.Focus, to.Focus, progress);
            onUpdate?.Invoke(FieldSpace.ToWorld(focus - Focus));
            yield return new(focus, float.Lerp(from.Size, to.Size, progress));
        }
        while (time < duration);
    }

    /// <summary>Returns how long a move takes, in seconds. The focus and the size change together, so the slower change decides.</summary>
    static float GetMoveTime(View from, View to)
    {
        // All speeds are per second. If the size is zoomMoveInfluence, the focus moves by focusSpeed cells. At twice that size, it moves twice as fast.
        const float focusSpeed = 8, zoomMoveInfluence = 3, sizeSpeed = 4;
        float speed = focusSpeed * ((from.Size + to.Size) / 2 / zoomMoveInfluence);
        return MathF.Max(Vector2.Distance(from.Focus, to.Focus) / speed, MathF.Abs(to.Size - from.Size) / sizeSpeed);
    }

    IEnumerator<View> MoveAlong(PointsCurve curve, float duration, float fromSize, float toSize, Ease ease)
    {
        View At(float share) => new(ClampPosition(FieldSpace.FromWorld(curve[share])), float.Lerp(fromSize, toSize, share));
        for (float time = 0; time < duration; time += App.Clock.Delta)
            yield return At(ease.At(time / duration));
        yield return At(1);
    }

    IEnumerator<View> Follow(SceneObject target)
    {
        while (!target.IsDestroyed)
            yield return new(ClampPosition(FieldSpace.FromWorld(target.WorldPosition)), Size);
    }

    /// <summary>Moves the view on, with constant or decreasing speed, and lets it spring back if a drag has pulled it beyond its limits.</summary>
    IEnumerator<View> Glide(Vector2 velocity, bool decelerates, Action? onComplete = null)
    {
        // The view slows down in proportion to its speed, and by a constant amount per second. At the slowest speed, it stops.
        const float decelerationExpo = 4, decelerationLinear = 1, slowestSquared = .05f;
        float sizeVelocity = 0;
        bool isFree;
        do
        {
            float speed = velocity.Length();
            if (decelerates && speed > 0)
                velocity *= Math.Clamp(1 - App.Clock.Delta * (decelerationExpo + decelerationLinear / speed), 0, 1);
            var (focus, size) = (Focus, Size);
            isFree = _limits.Glide(ref focus, ref velocity, ref size, ref sizeVelocity);
            yield return new(focus, size);
        }
        while (!isFree || velocity.LengthSquared() > slowestSquared);
        onComplete?.Invoke();
    }
}
