using SkiaSharp;

namespace Corvane.Gui.Events;

/// <summary>A path with an event's awards: the last two reached, the next ones and the final one. A picture, such as a plane, marks the progress.</summary>
public sealed class AwardTrail : UIComponent
{
    const float Width = 1306, Height = 768;

    /// <summary>The sizes of the awards: the next one, the final one, and all others.</summary>
    const float NextRadius = 84, FinalRadius = 116, Radius = 56;

    /// <summary>How far the picture that marks the progress and the bubble above it are to the left of the progress on the path, in UI units.</summary>
    const float IconShift = 10;

    /// <summary>How strongly the picture that marks the progress is tilted, as a share of the path's slope.</summary>
    const float Tilt = .4f;

    /// <summary>The delay before the progress moves, and how long it takes for a whole stage, in seconds.</summary>
    const float Pause = .5f, StageTime = 2;

    /// <summary>The points of the path, from the upper left corner: the start, the reached awards, the next awards, and the final award.</summary>
    static readonly SKPoint Start = new(-40, 330), End = new(1150, 196);
    static readonly SKPoint[] Reached = [new(80, 400), new(236, 506)], Ahead = [new(722, 380), new(900, 490), new(1036, 384)];

    /// <summary>The whole path as a dashed line, and above it the same path as a bright line.</summary>
    readonly ShapeImage _path = new() { TakesPointers = false }, _doneLine = new() { TakesPointers = false };

    /// <summary>Shows only the part of the bright line to the left of the progress.</summary>
    readonly Panel _doneMask;

    readonly Panel _awards = new();

    /// <summary>Marks the progress at the end of the running animation.</summary>
    readonly ShapeImage _targetDot = (new PlateShape(Tone.Honey.Light, 17) { Rim = (Palette.White, 6), HasShadow = true }).Drawn().Sized(34, 34);
    readonly Bubble _bubble;
    readonly Label _score = Lettering.Plain("", 38);
    TrailShape _shape = new([], Done: 0);
    Tween? _flight;

    /// <summary>The shares of the path's length up to the last reached award and up to the next one.</summary>
    float _lastAwardShare, _nextAwardShare;

    public AwardTrail()
    {
        _doneMask = new() { With = [new Mask()], Children = [_doneLine.At(0, 0, Width, Height)] };
        _bubble = new(new Panel { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [ScoreIcon, _score] }) { Padding = new(24, 16), TailLength = 24 };
        _targetDot.Object.Active = false;
        Rect.Size = new(Width, Height);
        Children = [_path.In(Anchor.Fill), _doneMask.At(0, 0, 1, Height), _targetDot, _awards.In(Anchor.Fill), ProgressIcon, _bubble];
    }

    public EventMinigameScoreIconRenderer ScoreIcon { get; } = new();
    public Image ProgressIcon { get; } = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(230) }, Object = { Scale = new(-1, 1, 1) } };

    /// <summary>Called when the player clicks an award that hasn't been reached.</summary>
    public Action? Clicked { get; set; }

    /// <summary>The view of the next award, or null before <see cref="Show"/>.</summary>
    public UIComponent? Next { get; private set; }

    /// <summary>The progress from the last award to the next one, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>The points that the player has in the current stage, and those that the stage needs: "10/50".</summary>
    public string Score => _score.Text;

    /// <summary>Draws the part of the path where the player is.</summary>
    /// <param name="getAward">Returns the award of a stage, or an empty stack if the award isn't known.</param>
    public void Show(Func<int, ItemStack> getAward, int stage, int end)
    {
        int ahead = Math.Clamp(end - stage, 0, Ahead.Length);
        _shape = new([Start, .. Reached, .. Ahead[..ahead], End], Done: 0);
        // The start has the index 0, so the last reached award has the index Reached.Length.
        _lastAwardShare = _shape.Until(Reached.Length);
        _nextAwardShare = _shape.Until(Reached.Length + 1);
        _path.Shape = _shape;
        _doneLine.Shape = _shape with { Done = 1 };

        _awards.Object.DestroyChildren();
        for (int i = 0; i < Reached.Length; i++)
            if (getAward(stage - Reached.Length + i) is { exists: true } reached)
                _awards.Add(new Award(reached.GetIcon(), radius: Radius, isReached: true).Around(Reached[i].X, Reached[i].Y));
        Award[] upcoming = [.. Ahead[..ahead].Select((point, i) => AddAward(getAward(stage + i), point, i == 0 ? NextRadius : Radius))];
        _awards.Add(Icons.Image("finishFlag", 124).Around(End.X - 98, End.Y - 110));
        var final = AddAward(getAward(end), End, FinalRadius);
        final.Color = Color.Hex(0xFFE28A);
        Next = upcoming.FirstOrDefault() ?? final;
        ShowProgress();
    }

    /// <summary>Moves the progress from one point of a stage to the one that the player has reached, which is marked with a dot on the path.</summary>
    /// <param name="from">The share of the stage that is complete at the start, from 0 to 1.</param>
    public async Task Fly(StageInfo stage, float from)
    {
        var (target, _) = GetPlace(stage.Share);
        _targetDot.Around(target.X, target.Y);
        _targetDot.Object.Active = true;
        SetProgress(from, stage.total);
        await Pause;
        if (IsDestroyed)
            return;
        _flight = this.Animate(from, stage.Share, StageTime * stage.Share, share => SetProgress(share, stage.total), Ease.InOutQuad);
        await _flight.Ended;
        if (!IsDestroyed)
            SetProgress(stage);
    }

    /// <summary>Shows the progress within a stage at once.</summary>
    public void SetProgress(StageInfo stage)
    {
        _targetDot.Object.Active = false;
        SetProgress(stage.Share, stage.total);
    }

    /// <summary>Ends the animation. That also completes the task of <see cref="Fly"/>.</summary>
    protected override void OnDisable() => _flight?.Kill();

    void SetProgress(float share, int total)
    {
        Progress = share;
        _score.Text = $"{MathF.Round(share * total)}/{total}";
        ShowProgress();
    }

    void ShowProgress()
    {
        var (position, angle) = GetPlace(Progress);
        _doneMask.Rect.Size = new(Math.Max(position.X, 1), Height);
        ProgressIcon.Around(position.X - IconShift, position.Y - 30);
        ProgressIcon.Object.Angles = new(0, 0, -angle * Tilt);
        _bubble.Over(position.X - IconShift, position.Y - 128);
    }

    /// <summary>Returns the position on the path at a value of <see cref="Progress"/>, and the direction of the path there in degrees.</summary>
    (Vector2 Position, float Angle) GetPlace(float progress) => _shape.At(_lastAwardShare + (_nextAwardShare - _lastAwardShare) * progress);

    Award AddAward(ItemStack award, SKPoint position, float radius)
    {
        var plate = new Award(award.GetIcon(), award.amount > 1 ? $"{award.amount}" : "", radius).Around(position.X, position.Y);
        plate.Object.Add(new TouchArea());
        plate.Object.Add(new Button { Clicked = () => Clicked?.Invoke() });
        _awards.Add(plate);
        return plate;
    }
}
