using SkiaSharp;

namespace Corvane.Gui.Events;

/// <summary>A path with an event's awards: the last two reached, the next ones and the final one. A picture, such as a plane, marks the progress.</summary>
public sealed class AwardTrail : UIComponent
{
    /// <summary>The radii of the awards: the next one, the final one, and all others.</summary>
    const float NextRadius = 84, FinalRadius = 116, Radius = 56;

    /// <summary>The points of the path, from the upper left corner: the start, the reached awards, the next awards, and the final award.</summary>
    static readonly SKPoint Start = new(-40, 330), End = new(1150, 196);
    static readonly SKPoint[] Reached = [new(80, 400), new(236, 506)], Ahead = [new(722, 380), new(900, 490), new(1036, 384)];

    readonly ProgressTrail _path = new(1306, 768);
    readonly Panel _awards = new();

    /// <summary>The score, in a bubble above the picture that marks the progress.</summary>
    readonly Bubble _bubble;
    readonly Label _score = Lettering.Plain("", 38);
    Tween? _flight;

    public AwardTrail()
    {
        var score = new Panel { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [new EventMinigameScoreIconRenderer(), _score] };
        _bubble = new(score) { Padding = new(24, 16), TailLength = 24 };
        Rect.Size = _path.Rect.Size;
        Children = [_path, _awards.In(Anchor.Fill), ProgressIcon, _bubble];
    }

    /// <summary>The picture that marks the progress. It is mirrored, because vehicles in icons look to the left, but the path leads to the right.</summary>
    public Image ProgressIcon { get; } = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(230) }, Object = { Scale = new(-1, 1, 1) } };

    /// <summary>Called when the player clicks an award that hasn't been reached.</summary>
    public Action? Clicked { get; set; }

    /// <summary>The progress from the last award to the next one, from 0 to 1.</summary>
    public float Progress => _path.Progress;

    /// <summary>The points that the player has in the current stage, and those that the stage needs: "10/50".</summary>
    public string Score => _score.Text;

    /// <summary>Shows the awards before and after the player's progress, which stays the same.</summary>
    /// <param name="getAward">Returns the award of a stage, or an empty stack if the award isn't known.</param>
    /// <param name="stage">The stage with the next award.</param>
    /// <param name="end">The stage with the final award.</param>
    public void Show(Func<int, ItemStack> getAward, int stage, int end)
    {
        int ahead = Math.Clamp(end - stage, 0, Ahead.Length);
        // The start has the index 0, so the last reached award has the index Reached.Length.
        _path.SetPoints([Start, .. Reached, .. Ahead[..ahead], End], start: Reached.Length);
        PlaceMarker();

        _awards.Object.DestroyChildren();
        for (int i = 0; i < Reached.Length; i++)
            if (getAward(stage - Reached.Length + i) is { exists: true } reached)
                _awards.Add(new Award(reached.GetIcon(), radius: Radius, isReached: true).Around(Reached[i].X, Reached[i].Y));
        for (int i = 0; i < ahead; i++)
            AddAward(getAward(stage + i), Ahead[i], i == 0 ? NextRadius : Radius);
        _awards.Add(Icons.Image("finishFlag", 124).Around(End.X - 98, End.Y - 110));
        AddAward(getAward(end), End, FinalRadius).Color = Color.Hex(0xFFE28A);
    }

    /// <summary>Animates the progress within a stage up to the points that the player has reached in it. Until then, a dot marks the goal.</summary>
    /// <param name="from">The share of the stage at which the animation starts, from 0 to 1.</param>
    public async Task Fly(StageInfo stage, float from)
    {
        _path.Target = stage.Share;
        SetProgress(from, stage.total);
        await .5f;
        if (IsDestroyed)
            return;
        // A whole stage takes two seconds. A flight that begins within a stage takes as long as one from the start of the stage.
        _flight = this.Animate(from, stage.Share, 2 * stage.Share, share => SetProgress(share, stage.total), Ease.InOutQuad);
        await _flight.Ended;
        if (!IsDestroyed)
            SetProgress(stage);
    }

    /// <summary>Shows the progress within a stage at once.</summary>
    public void SetProgress(StageInfo stage)
    {
        _path.Target = null;
        SetProgress(stage.Share, stage.total);
    }

    /// <summary>Ends the animation. That also completes the task of <see cref="Fly"/>.</summary>
    protected override void OnDisable() => _flight?.Kill();

    void SetProgress(float share, int total)
    {
        _path.Progress = share;
        _score.Text = $"{MathF.Round(share * total)}/{total}";
        PlaceMarker();
    }

    void PlaceMarker()
    {
        var (position, angle) = _path.Place;
        float x = position.X - 10;
        ProgressIcon.Around(x, position.Y - 30);
        // The picture is tilted less than the path.
        ProgressIcon.Object.Angles = new(0, 0, -.4f * angle);
        _bubble.Over(x, position.Y - 128);
    }

    /// <summary>Adds an award that the player hasn't reached.</summary>
    Award AddAward(ItemStack award, SKPoint position, float radius)
    {
        var plate = new Award(award.GetIcon(), award.amount > 1 ? $"{award.amount}" : "", radius).Around(position.X, position.Y);
        plate.Object.Add(new TouchArea());
        plate.Object.Add(new Button { Clicked = () => Clicked?.Invoke() });
        _awards.Add(plate);
        return plate;
    }
}
