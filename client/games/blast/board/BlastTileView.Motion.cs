namespace Corvane.Gui.Games;

// The movements of a tile. Starting a movement ends the previous one. Equal tiles that touch are joined: they look like one block, as long as they
// fall together. Each movement therefore tells the board to update the joints.
public sealed partial class BlastTileView
{
    const float RemoveTime = .3f, BoosterTime = .3f, ChangeTime = .3f, FallTime = .1f, DropTime = .5f, SlideTime = .07f, SwapTime = .3f, ShakeTime = .3f;

    /// <summary>Describes a fall: its first frame, its length in cells and its speed. Falling tiles are drawn as one block only if all three match.</summary>
    readonly record struct Fall(int Frame, int Offset, bool IsFast);

    Tween? _tween, _snap;

    /// <summary>The fall of the tile. The default value if it isn't falling.</summary>
    Fall _fall;

    /// <summary>Whether the tile is moving separately, so that it isn't drawn as joined to equal tiles beside it.</summary>
    bool _isAlone;

    /// <summary>The previous state of an obstacle that was hit. It fades out over the new one.</summary>
    Panel? _old;

    bool IsMoving => _tween is { IsRunning: true };

    bool IsFalling => _fall != default;

    /// <summary>Shakes the tile, because a click on it can't remove anything.</summary>
    public void PlayShakeAnim()
    {
        _tween?.Complete();
        SoundConfig.C.shakeTile.PlayOnceInUI();
        Play(ShakeTime, moment => Turn(15 * MathF.Sin(moment * 3 * MathF.Tau)));
    }

    /// <summary>Enlarges the badge of a multiplier for a moment. Does nothing if the cell has no multiplier.</summary>
    public Task PlayBoosterAnim() => EffectData is BlastMultiplierBoosterData ? Play(BoosterTime, SwellBooster) : Task.CompletedTask;

    public Task PlayRemoveAnim() => Remove(share => _container.Object.Scale = new(MathF.Max(0, 1 - share)));

    /// <summary>Moves the tile into another cell, where it merges into a booster.</summary>
    public Task PlayMergeAnim(BlastTileView target)
    {
        var offset = GetOffset(target);
        return Remove(share => _container.Rect.Shift = offset * share);
    }

    /// <summary>Fades from an obstacle's current state to the next one. The caller must set the next state right after this call.</summary>
    public Task PlayChangeStateAnim()
    {
        _old.DestroyObject();
        var ground = CreateGround();
        ground.Shape = _ground.Shape;
        var icon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = Icon.Rect.Size, Position = Icon.Rect.Position } };
        icon.Show(Icon.Enabled ? Icon.Sprite : null);
        var group = new CanvasGroup();
        var old = _old = _container.Object.AddChild(new Panel { With = [group], Children = [ground, icon] }.In(Anchor.Fill));
        bool isBox = Data is BlastBoxObstacleTileData;
        return Play(ChangeTime, moment =>
        {
            group.Alpha = 1 - moment;
            if (isBox)
                Turn(8 * (1 - moment) * MathF.Sin(moment * 2 * MathF.Tau));
        }, ended: () => old.DestroyObject());
    }

    /// <summary>Slides the cell's new tile in from another cell.</summary>
    /// <param name="targets">The cells of the path, from the tile's old cell to this one. There are at least these two.</param>
    public Task PlayReplaceAnim(IReadOnlyList<BlastTileView> targets)
    {
        Vector2[] offsets = [.. targets.Select(GetOffset)];
        int steps = offsets.Length - 1;
        return Play(steps * SlideTime, moment =>
        {
            float at = Ease.InSine.At(moment) * steps;
            int step = Math.Min((int)at, steps - 1);
            _container.Rect.Shift = Vector2.Lerp(offsets[step], offsets[step + 1], at - step);
        }, isAlone: true);
    }

    /// <summary>Moves the tile to another cell, as one half of a swap. Both tiles move in curves, so that they don't collide.</summary>
    public Task PlayReshuffleAnim(BlastTileView target)
    {
        var offset = GetOffset(target);
        var side = offset == default ? default : Vector2.Normalize(new(offset.Y, -offset.X)) * Cell;
        return Play(SwapTime, moment =>
        {
            float share = Ease.OutSine.At(moment);
            _container.Rect.Shift = offset * share + side * MathF.Sin(share * MathF.PI);
        }, isAlone: true);
    }

    /// <summary>Drops the tile from above to its position on the board.</summary>
    /// <param name="offset">The number of cells that the tile falls.</param>
    /// <param name="fade">Whether the tile fades in on its way, because it is new on the board.</param>
    /// <param name="isTransition">Whether further movements follow. The tile then falls faster and doesn't bounce.</param>
    public Task PlayMoveAnim(int offset, bool fade, bool isTransition)
    {
        float height = offset * Cell;
        var ease = isTransition ? Ease.InSine : Ease.OutBounce;
        return Play(isTransition ? FallTime : DropTime, moment =>
        {
            _container.Rect.Shift = new(0, height * (1 - ease.At(moment)));
            _canvasGroup.Alpha = fade ? MathF.Min(1, 2 * moment) : 1;
        }, fall: new(App.Clock.Frame, offset, isTransition));
    }

    /// <summary>Returns whether two tiles fall together or both stand still, so that they can be drawn as one block.</summary>
    bool MovesWith(BlastTileView other) => _fall == other._fall && !_isAlone && !other._isAlone;

    /// <summary>Resets the tile's position, size, rotation and opacity.</summary>
    void Rest()
    {
        _canvasGroup.Alpha = 1;
        _container.Rect.Shift = default;
        _container.Object.Scale = Vector3.One;
        Turn(0);
    }

    /// <summary>Animates how the tile leaves the board. If the cell has a multiplier, its badge is enlarged first.</summary>
    /// <param name="move">Moves or shrinks the tile. Called with the eased progress from 0 to 1.</param>
    Task Remove(Action<float> move)
    {
        float lead = EffectData is BlastMultiplierBoosterData ? BoosterTime : 0;
        return Play(lead + RemoveTime, moment =>
        {
            float time = moment * (lead + RemoveTime);
            if (time < lead)
            {
                SwellBooster(time / lead);
                return;
            }
            float share = (time - lead) / RemoveTime;
            move(Ease.InBack.At(share));
            BurstBubble(share);
        }, isAlone: true, ended: () => SetEffect(null, fade: false));
    }

    /// <summary>Starts a movement and ends the previous one.</summary>
    /// <param name="show">Shows the movement at a progress from 0 to 1.</param>
    /// <param name="isAlone">Whether the tile moves separately. Otherwise, it stays joined to equal tiles beside it.</param>
    /// <param name="ended">Called at the end, even if another movement has replaced this one.</param>
    Task Play(float seconds, Action<float> show, bool isAlone = false, Fall fall = default, Action? ended = null)
    {
        // This calls OnEnd of the previous movement, which resets the fields below, so they are set afterwards.
        _tween?.Kill();
        Rest();
        LeaveBubble();
        _isAlone = isAlone;
        _fall = fall;
        _board.InvalidateJoints();
        show(0);
        _tween = this.Animate(0, 1, seconds, show, Ease.Linear).InRealTime().OnEnd(_ =>
        {
            _fall = default;
            _isAlone = false;
            CoverWithBubble();
            ended?.Invoke();
            _board.InvalidateJoints();
        });
        return _tween.Ended;
    }

    void SwellBooster(float share) => _booster?.Object.Scale = new(1 + 1.3f * Ease.OutElastic.At(share));

    /// <summary>Takes the soap bubble out of the container that moves, because it belongs to the cell, not to the tile.</summary>
    /// <remarks>It can't always be outside: while nothing moves, it is drawn behind the tile's number.</remarks>
    void LeaveBubble()
    {
        if (_bubble.Object.Active)
            Object.AddChild(_bubble);
    }

    /// <summary>Puts the cell's soap bubble back between the tile's icon and its number.</summary>
    void CoverWithBubble()
    {
        if (_container.IsDestroyed || _bubble.Object.Parent != Object)
            return;
        _container.Object.AddChild(_bubble);
        _bubble.Object.SiblingIndex = Icon.Object.SiblingIndex + 1;
    }

    void BurstBubble(float share)
    {
        _bubble.Object.Scale = new(1 + .2f * share);
        _bubble.Color = Color.White.Fade(1 - share);
    }

    void Turn(float degrees) => _container.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathUtils.Deg2Rad(degrees));

    /// <summary>Returns the vector from this cell to another one, in UI units.</summary>
    Vector2 GetOffset(BlastTileView target) => target.Rect.In(Rect).Center - Rect.Local.Center;

    /// <summary>Enlarges the icon for a moment, because the tile now touches an equal tile.</summary>
    void Snap()
    {
        _snap?.Kill();
        _snap = Icon.Animate(0, 1, .2f, share => Icon.Object.Scale = new(1 + .16f * MathF.Sin(share * MathF.PI)), Ease.OutQuad).InRealTime();
    }
}
