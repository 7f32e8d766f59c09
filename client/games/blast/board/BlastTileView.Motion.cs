namespace Corvane.Gui.Games;

// The movements of the tile. Only one runs at a time: when another one starts, the task of the previous one completes.
public sealed partial class BlastTileView
{
    /// <summary>The durations of the movements, in seconds. A slide takes its time for each cell of the path.</summary>
    const float RemoveTime = .3f, BoosterTime = .3f, ChangeTime = .3f, FallTime = .1f, DropTime = .5f, SlideTime = .07f, SwapTime = .3f, ShakeTime = .3f;

    /// <summary>The current movement, and the one of the icon when the tile joins others. They can run at the same time.</summary>
    Tween? _tween, _snap;

    /// <summary>The path on which the tile moves or leaves the board now. Null if the tile stays in its cell, joined to equal neighbours.</summary>
    Path? _path;

    /// <summary>The way to another position. Equal tiles that touch are drawn as one block only as long as their paths are equal, too.</summary>
    abstract record Path;

    /// <summary>A fall, with its first frame, its length in cells and its speed.</summary>
    sealed record Fall(int Frame, int Offset, bool IsFast) : Path;

    /// <summary>A path that differs from those of all other tiles.</summary>
    sealed record OwnPath(BlastTileView Tile) : Path;

    bool IsMoving => _tween is { IsRunning: true };

    bool IsFalling => _path is Fall;

    /// <summary>Shakes the tile, because a click on it can't remove anything.</summary>
    public void PlayShakeAnim()
    {
        SoundConfig.C.shakeTile.PlayOnceInUI();
        Play(ShakeTime, moment => Turn(15 * MathF.Sin(moment * 3 * MathF.Tau))).Forget();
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
    public async Task PlayChangeStateAnim()
    {
        // A copy of the current state fades out over the next one.
        var ground = CreateGround();
        ground.Shape = _ground.Shape;
        var icon = new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = Icon.Rect.Size, Position = Icon.Rect.Position } };
        icon.Show(Icon.Enabled ? Icon.Sprite : null);
        var group = new CanvasGroup();
        var copy = _container.Object.AddChild(new Panel { With = [group], Children = [ground, icon] }.In(Anchor.Fill));
        bool isBox = Data is BlastBoxObstacleTileData;
        await Play(ChangeTime, moment =>
        {
            group.Alpha = 1 - moment;
            if (isBox)
                Turn(8 * (1 - moment) * MathF.Sin(moment * 2 * MathF.Tau));
        });
        copy.DestroyObject();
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
        }, new OwnPath(this));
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
        }, new OwnPath(this));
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
        }, new Fall(App.Clock.Frame, offset, isTransition));
    }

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
    async Task Remove(Action<float> move)
    {
        float lead = EffectData is BlastMultiplierBoosterData ? BoosterTime : 0;
        await Play(lead + RemoveTime, moment =>
        {
            float time = moment * (lead + RemoveTime);
            if (time < lead)
            {
                SwellBooster(time / lead);
                return;
            }
            float share = (time - lead) / RemoveTime;
            move(Ease.InBack.At(share));
            _bubble.ShowBursting(share);
        }, new OwnPath(this));
        // The multiplier or the bubble is used up, too.
        SetEffect(null, fade: false);
    }

    /// <summary>Plays a movement. Completes at its end, or when another one replaces it.</summary>
    /// <param name="show">Shows the movement at a progress from 0 to 1.</param>
    async Task Play(float seconds, Action<float> show, Path? path = null)
    {
        // Before Kill returns, the previous call of this method runs to its end. It must not reset what is set here.
        _tween?.Kill();
        Rest();
        _bubble.LeaveTile();
        SetPath(path);
        show(0);
        _tween = this.Animate(0, 1, seconds, show, Ease.Linear).InRealTime();
        await _tween.Ended;
        _bubble.ReturnToTile();
        SetPath(null);
    }

    void SetPath(Path? path)
    {
        _path = path;
        _board.Joints.Invalidate();
    }

    void SwellBooster(float share) => _booster?.Object.Scale = new(1 + 1.3f * Ease.OutElastic.At(share));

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
