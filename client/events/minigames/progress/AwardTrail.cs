using Corvane.Kit;
using SkiaSharp;

namespace Corvane.Gui.Events;

/// <summary>A path with an event's awards: the last two reached, the next ones and the final one. A picture, such as a plane, marks the progress.</summary>
public sealed class AwardTrail : UIComponent
{
    const float Width = 1306, Height = 768;

    /// <summary>The indices of the path's points at the last reached award and at the next award. The player is between them.</summary>
    const int From = 2, To = 3;

    /// <summary>How strongly the picture that marks the progress is tilted, as a share of the path's slope.</summary>
    const float Steepness = .4f;

    static readonly SKPoint Start = new(-40, 330), End = new(1150, 196);
    static readonly SKPoint[] Behind = [new(80, 400), new(236, 506)], Ahead = [new(722, 380), new(900, 490), new(1036, 384)];

    readonly ShapeImage _path = new() { TakesPointers = false }, _flown = new() { TakesPointers = false };
    readonly Panel _past, _plates = new() { Rect = { Size = new(Width, Height) } };
    readonly ShapeImage _targetDot = new()
    {
        Shape = new PlateShape(Tone.Honey.Light, 17) { Rim = (Palette.White, 6), HasShadow = true },
        TakesPointers = false,
        Rect = { Size = new(34) }
    };
    readonly Bubble _bubble;
    readonly Label _score = Lettering.Plain("", 38);
    TrailShape _shape = new([], 0);
    float _from, _to;

    public AwardTrail()
    {
        _past = new() { With = [new Mask()], Children = [_flown] };
        _bubble = new(new Panel { With = [new Row { Gap = 8, Align = new(.5f) }], Children = [ScoreIcon, _score] }) { Padding = new(24, 16), TailLength = 24 };
        _targetDot.Object.Active = false;
        Rect.Size = new(Width, Height);
        this.Add(
            _path.At(0, 0, Width, Height),
            _past.At(0, 0, 1, Height),
            _targetDot.Around(0, 0),
            _plates.At(0, 0),
            ProgressIcon.Around(0, 0),
            _bubble.At(0, 0));
        _flown.At(0, 0, Width, Height);
    }

    /// <summary>The icon of the event's points.</summary>
    public EventMinigameScoreIconRenderer ScoreIcon { get; } = new();

    public Image ProgressIcon { get; } = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(230) }, Object = { Scale = new(-1, 1, 1) } };

    /// <summary>Called when the player clicks an award that hasn't been reached.</summary>
    public Action? Clicked { get; set; }

    /// <summary>The view of the next award, or null before <see cref="Show"/>.</summary>
    public UIComponent? Next { get; private set; }

    /// <summary>The progress from the last award to the next one, from 0 to 1.</summary>
    public float Progress
    {
        get;
        set
        {
            field = value;
            var (position, angle) = _shape.At(_from + (_to - _from) * value);
            _past.Rect.Size = new(Math.Max(position.X, 1), Height);
            ProgressIcon.Around(position.X - 10, position.Y - 30);
            ProgressIcon.Object.Angles = new(0, 0, -angle * Steepness);
            _bubble.Over(position.X - 10, position.Y - 128);
        }
    }

    /// <summary>The value that <see cref="Progress"/> will reach in the current animation. It is marked with a dot on the path. Null hides the dot.</summary>
    public float? TargetProgress
    {
        set
        {
            _targetDot.Object.Active = value is not null;
            if (value is not { } share)
                return;
            var (position, _) = _shape.At(_from + (_to - _from) * share);
            _targetDot.Around(position.X, position.Y);
        }
    }

    public string Score { get => _score.Text; set => _score.Text = value; }

    /// <summary>Draws the part of the path where the player is.</summary>
    /// <param name="getAward">Returns the award of a stage, or an empty stack if the award isn't known.</param>
    /// <param name="stage">The stage that the player is working on.</param>
    /// <param name="end">The last stage.</param>
    public void Show(Func<int, ItemStack> getAward, int stage, int end)
    {
        int ahead = Math.Clamp(end - stage, 0, Ahead.Length);
        _shape = new([Start, .. Behind, .. Ahead[..ahead], End], 0);
        (_from, _to) = (_shape.Until(From), _shape.Until(To));
        (_path.Shape, _flown.Shape) = (_shape, _shape with { Done = 1 });

        _plates.Object.DestroyChildren();
        for (int i = 0; i < Behind.Length; i++)
            if (getAward(stage - Behind.Length + i) is { exists: true } reached)
                _plates.Add(new Award(reached.GetIcon(), radius: 56, isReached: true).Around(Behind[i].X, Behind[i].Y));
        for (int i = 0; i < ahead; i++)
            AddPlate(getAward(stage + i), Ahead[i], i == 0 ? 84 : 56, isNext: i == 0);
        _plates.Add(Icons.Image("finishFlag", 124).Around(End.X - 98, End.Y - 110));
        AddPlate(getAward(end), End, 116, isNext: ahead == 0).Color = Color.Hex(0xFFE28A);
        Progress = Progress;
    }

    Award AddPlate(ItemStack award, SKPoint position, float radius, bool isNext)
    {
        var plate = new Award(award.GetIcon(), award.amount > 1 ? $"{award.amount}" : "", radius).Around(position.X, position.Y);
        plate.Object.Add(new TouchArea());
        plate.Object.Add(new Button { Clicked = () => Clicked?.Invoke() });
        if (isNext)
            Next = plate;
        _plates.Add(plate);
        return plate;
    }
}
