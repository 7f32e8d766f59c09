namespace Corvane.Kit;

/// <summary>A truck with a crate for each goal. Each of its two shelves has room for two large crates, or for more small ones.</summary>
/// <remarks>One or two crates stand on the lower shelf. If there are more, the first half of them stands on the upper shelf.</remarks>
public sealed class GoalTruck : UIComponent
{
    const float CrateWidth = 176, Gap = 28;

    /// <summary>The height of the horizon above the wheels, in UI units. The truck shrinks towards it while it drives away.</summary>
    const float Horizon = 150;

    readonly ShapeImage _body = new() { TakesPointers = false };
    readonly CanvasGroup _group = new();

    /// <param name="plate">The text on the number plate.</param>
    /// <param name="goals">The names of the pictures for the crates. If empty, the truck's shutter is closed.</param>
    public GoalTruck(string plate, params ReadOnlySpan<string> goals)
    {
        var shape = new TruckShape(IsShut: goals.IsEmpty);
        _body.Shape = shape;
        With = [_body, _group];
        Rect.Size = shape.Size;
        var (hold, crates) = (TruckShape.Hold, new Crate[goals.Length]);
        int columns = Math.Max(2, (goals.Length + 1) / 2);
        float gap = 2 * Gap / columns, width = (2 * CrateWidth + Gap - (columns - 1) * gap) / columns;
        for (int i = 0; i < goals.Length; i++)
        {
            crates[i] = new(goals[i], width);
            bool isUpper = goals.Length > 2 && i < columns;
            float shelf = isUpper ? hold.Center.Y - TruckShape.Board / 2 : hold.Y + hold.Height - TruckShape.Board;
            float left = goals.Length == 1 ? -width / 2 : i % columns * (width + gap) - CrateWidth - Gap / 2;
            this.Add(crates[i].At(hold.Center.X + left, shelf - crates[i].Rect.Size.Y + 5));
        }
        Crates = crates;
        Plate = Lettering.Plain(plate, 40);
        this.Add(new Panel
        {
            With =
            [
                new ShapeImage { Shape = new PlateShape(Palette.White, 16) { Line = (Palette.Cocoa, 4), HasShadow = true }, TakesPointers = false },
                new Row { Align = new(.5f), Padding = new(28, 0), FitsWidth = true }
            ],
            Rect = { MinWidth = 236 },
            Children = [Plate],
        }.Around(TruckShape.Plate.X, TruckShape.Plate.Y, 236, 84));
    }

    /// <summary>The crates, in the order of the goals. The caller updates them as the goals progress.</summary>
    public IReadOnlyList<Crate> Crates { get; }

    public Label Plate { get; }

    /// <summary>Closes the shutter over the crates, and drives the truck away from the viewer.</summary>
    public async Task DriveOff()
    {
        _body.Shape = new TruckShape(IsShut: true);
        foreach (var crate in Crates)
            crate.Object.Active = false;
        await this.Refuse().Ended;
        await this.Animate(0, 1, .8f, progress =>
        {
            float gone = .75f * progress;
            Object.Scale = new(1 - gone);
            // Scaling alone would shrink the truck towards a corner of its rectangle, not towards the horizon.
            Rect.Shift = new(gone * Rect.Size.X / 2, gone * (Horizon - Rect.Size.Y));
            _group.Alpha = MathF.Min(1, 4 * (1 - progress));
        }, Ease.InQuad).InRealTime().Ended;
    }
}
