namespace Corvane.Kit;

/// <summary>A truck that waits for its load: a crate for each goal, up to two on each of its two shelves.</summary>
public sealed class GoalTruck : UIComponent
{
    const float CrateWidth = 176, Gap = 28;

    readonly ShapeImage _body = new() { TakesPointers = false };
    readonly CanvasGroup _group = new();

    /// <param name="plate">What its number plate says.</param>
    /// <param name="goals">Pictures of what belongs into the crates. Without any, its shutter is down.</param>
    public GoalTruck(string plate, params ReadOnlySpan<string> goals)
    {
        var shape = new TruckShape(IsShut: goals.IsEmpty);
        _body.Shape = shape;
        With = [_body, _group];
        Rect.Size = shape.Size;
        var (hold, crates) = (TruckShape.Hold, new Crate[goals.Length]);
        for (int i = 0; i < goals.Length; i++)
        {
            crates[i] = new(goals[i], CrateWidth);
            float shelf = hold.Y + hold.Height / 2 * (i / 2 + 1) - (i / 2 == 0 ? TruckShape.Board / 2 : TruckShape.Board);
            this.Add(crates[i].At(hold.Center.X + (i % 2 == 0 ? -CrateWidth - Gap / 2 : Gap / 2), shelf - crates[i].Rect.Size.Y + 5));
        }
        Crates = crates;
        Plate = Lettering.Plain(plate, 40);
        this.Add(new Panel
        {
            With = [new ShapeImage { Shape = new PlateShape(Palette.White, 16) { Line = (Palette.Cocoa, 4), HasShadow = true }, TakesPointers = false }, new Row { Align = new(.5f), Padding = new(28, 0), FitsWidth = true }],
            Rect = { MinWidth = 236 },
            Children = [Plate],
        }.Around(TruckShape.Plate.X, TruckShape.Plate.Y, 236, 84));
    }

    /// <summary>In the order of the goals: they show what is left, and are closed when nothing is.</summary>
    public IReadOnlyList<Crate> Crates { get; }

    public Label Plate { get; }

    /// <summary>The shutter comes down over the full crates, and it drives away from whoever looks at it.</summary>
    public async Task DriveOff()
    {
        _body.Shape = new TruckShape(IsShut: true);
        foreach (var crate in Crates)
            crate.Object.Active = false;
        await this.Refuse().Ended;
        await this.Animate(0, 1, .8f, way =>
        {
            Object.Scale = new(1 - .75f * way);
            Rect.Shift = new Vector2(90, 130) * way;
            _group.Alpha = MathF.Min(1, 4 * (1 - way));
        }, Ease.InQuad).InRealTime().Ended;
    }
}
