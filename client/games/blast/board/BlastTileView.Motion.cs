using Corvane.Kit;

namespace Corvane.Gui.Games;

// How what lies in a cell moves. There is one movement at a time: the next one ends it.
public sealed partial class BlastTileView
{
    const float RemoveTime = .3f, BoosterTime = .3f, ChangeTime = .3f, FallTime = .1f, DropTime = .5f, SlideTime = .07f, SwapTime = .3f, ShakeTime = .3f;

    /// <summary>Pieces that begin to fall together, and as far, stay one block on their way.</summary>
    readonly record struct Fall(int Frame, int Offset, bool IsFast);

    Tween? _tween, _snap;
    Fall _fall;

    /// <summary>It leaves its block.</summary>
    bool _isAlone;

    /// <summary>What an obstacle looked like before it was hit.</summary>
    Panel? _old;

    /// <summary>Nothing can be taken here.</summary>
    public void PlayShakeAnim()
    {
        _tween?.Complete();
        SoundConfig.C.shakeTile.PlayOnceInUI();
        Play(ShakeTime, moment => Turn(15 * MathF.Sin(moment * 3 * MathF.Tau)));
    }

    /// <summary>A booster shows what it is worth.</summary>
    public Task PlayBoosterAnim() => EffectData is BlastMultiplierBoosterData ? Play(BoosterTime, SwellBooster) : Task.CompletedTask;

    public Task PlayRemoveAnim() => Remove(share => _container.Object.Scale = new(MathF.Max(0, 1 - share)));

    /// <summary>Goes into another cell, where a booster comes of it.</summary>
    public Task PlayMergeAnim(BlastTileView target)
    {
        var way = GetWay(target);
        return Remove(share => _container.Rect.Shift = way * share);
    }

    /// <summary>The old look fades away over the new one, which is to be set right after this.</summary>
    public Task PlayChangeStateAnim()
    {
        _old.DestroyObject();
        var old = _old = new Panel { With = [new CanvasGroup()], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        var (ground, icon) = (Cover(), new Image { KeepsAspect = true, TakesPointers = false, Rect = { Size = _icon.Rect.Size, Position = _icon.Rect.Position } });
        ground.Shape = _ground.Shape;
        icon.Show(_icon.Enabled ? _icon.Sprite : null);
        old.Add(ground, icon);
        _container.Add(old);
        bool isBox = Data is BlastBoxObstacleTileData;
        return Play(ChangeTime, moment =>
        {
            old.Object.Get<CanvasGroup>()!.Alpha = 1 - moment;
            if (isBox)
                Turn(8 * (1 - moment) * MathF.Sin(moment * 2 * MathF.Tau));
        }, ended: () => old.DestroyObject());
    }

    /// <summary>Comes from the side, through other cells.</summary>
    /// <param name="targets">The cells of its way; the last one is this.</param>
    public Task PlayReplaceAnim(IReadOnlyList<BlastTileView> targets)
    {
        Vector2[] way = [.. targets.Select(GetWay)];
        return Play(SlideTime * Math.Max(1, way.Length - 1), moment =>
        {
            float at = Ease.InSine.At(moment) * (way.Length - 1);
            int step = Math.Min((int)at, way.Length - 2);
            _container.Rect.Shift = Vector2.Lerp(way[Math.Max(0, step)], way[step + 1], at - step);
        }, isAlone: true);
    }

    /// <summary>Changes places with another cell, each on its own side of the way.</summary>
    public Task PlayReshuffleAnim(BlastTileView target)
    {
        var way = GetWay(target);
        var side = way == default ? default : Vector2.Normalize(new(way.Y, -way.X)) * Cell;
        return Play(SwapTime, moment =>
        {
            float share = Ease.OutSine.At(moment);
            _container.Rect.Shift = way * share + side * MathF.Sin(share * MathF.PI);
        }, isAlone: true);
    }

    /// <summary>Falls into this cell.</summary>
    /// <param name="offset">From so many cells above.</param>
    /// <param name="fade">It comes into sight on its way.</param>
    /// <param name="isTransition">Others follow, so it hurries.</param>
    public Task PlayMoveAnim(int offset, bool fade, bool isTransition)
    {
        float height = offset * Cell;
        var ease = isTransition ? Ease.InSine : Ease.OutBounce;
        var falling = Play(isTransition ? FallTime : DropTime, moment =>
        {
            _container.Rect.Shift = new(0, height * (1 - ease.At(moment)));
            _canvasGroup.Alpha = fade ? MathF.Min(1, 2 * moment) : 1;
        });
        _fall = new(App.Clock.Frame, offset, isTransition);
        return falling;
    }

    /// <summary>All is where it belongs.</summary>
    void Rest()
    {
        _canvasGroup.Alpha = 1;
        _container.Rect.Shift = default;
        _container.Object.Scale = Vector3.One;
        Turn(0);
    }

    /// <summary>Takes the piece out of its cell. A multiplier swells before that.</summary>
    /// <param name="move">Moves or shrinks the piece. Called with the eased progress.</param>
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

    /// <param name="seconds">How long it takes.</param>
    /// <param name="show">Gets the share of the time that is over.</param>
    /// <param name="isAlone">It leaves its block for that.</param>
    /// <param name="ended">Called in any case.</param>
    Task Play(float seconds, Action<float> show, bool isAlone = false, Action? ended = null)
    {
        _tween?.Kill();
        Rest();
        // The bubble stays where it is.
        if (_bubble.Object.Active)
            Object.AddChild(_bubble);
        _isAlone = isAlone;
        _board.PartPieces();
        show(0);
        _tween = this.Animate(0, 1, seconds, show, Ease.Linear).InRealTime().OnEnd(_ =>
        {
            (_fall, _isAlone) = (default, false);
            CoverWithBubble();
            ended?.Invoke();
            _board.PartPieces();
        });
        return _tween.Ended;
    }

    void SwellBooster(float share) => _booster?.Object.Scale = new(1 + 1.3f * Ease.OutElastic.At(share));

    /// <summary>It lay outside while the piece moved. At rest it lies over the picture, and below the number of a piece that has one.</summary>
    void CoverWithBubble()
    {
        if (_container.IsDestroyed || _bubble.Object.Parent != Object)
            return;
        _container.Object.AddChild(_bubble);
        _bubble.Object.SiblingIndex = _icon.Object.SiblingIndex + 1;
    }

    void BurstBubble(float share)
    {
        _bubble.Object.Scale = new(1 + .2f * share);
        _bubble.Color = Color.White.Fade(1 - share);
    }

    void Turn(float degrees) => _container.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathUtils.Deg2Rad(degrees));

    /// <summary>From this cell to another.</summary>
    Vector2 GetWay(BlastTileView target) => target.Rect.In(Rect).Center - Rect.Local.Center;

    /// <summary>The picture hops as the piece becomes a part of its block.</summary>
    void Snap()
    {
        _snap?.Kill();
        _snap = _icon.Animate(0, 1, .2f, share => _icon.Object.Scale = new(1 + .16f * MathF.Sin(share * MathF.PI)), Ease.OutQuad).InRealTime();
    }
}
