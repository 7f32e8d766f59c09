namespace Corvane.Kit;

/// <summary>A truck with a crate for each goal or reward. Each of its two shelves has room for two large crates, or for more small ones.</summary>
/// <remarks>One or two crates stand on the lower shelf. If there are more, the first half of them stands on the upper shelf.</remarks>
public sealed class GoalTruck : UIComponent
{
    /// <summary>The width of a large crate, and the gap between two of them. Smaller crates share the same space.</summary>
    const float CrateWidth = 176, CrateGap = 28;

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
        Crates = AddCrates(goals);
        Plate = Lettering.Plain(plate, 40);
        AddPlate();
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
        // The truck shakes while its engine starts.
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

    Crate[] AddCrates(ReadOnlySpan<string> goals)
    {
        // The crates overlap the board of their shelf, so that they seem to stand on it.
        const float shelfWidth = 2 * CrateWidth + CrateGap, overlap = 5;
        int columns = Math.Max(2, (goals.Length + 1) / 2);
        float gap = 2 * CrateGap / columns;
        float width = (shelfWidth - (columns - 1) * gap) / columns;
        var crates = new Crate[goals.Length];
        for (int i = 0; i < goals.Length; i++)
        {
            bool isUpper = goals.Length > 2 && i < columns;
            float shelf = isUpper ? TruckHold.UpperShelf : TruckHold.LowerShelf;
            // The left edge of the crate, from the middle of the shelf. A single crate stands in the middle.
            int column = i % columns;
            float left = goals.Length == 1 ? -width / 2 : column * (width + gap) - shelfWidth / 2;
            crates[i] = new(goals[i], width);
            this.Add(crates[i].At(TruckHold.Area.MidX + left, shelf + overlap - crates[i].Rect.Size.Y));
        }
        return crates;
    }

    /// <summary>Adds the number plate, which grows with its text.</summary>
    void AddPlate()
    {
        const float minWidth = 236, height = 84;
        this.Add(new Panel
        {
            With =
            [
                new PlateShape(Palette.White, 16) { Line = (Palette.Cocoa, 4), HasShadow = true }.Drawn(),
                new Row { Align = new(.5f), Padding = new(28, 0), FitsWidth = true }
            ],
            Rect = { MinWidth = minWidth },
            Children = [Plate],
        }.Around(TruckShape.Plate.X, TruckShape.Plate.Y, minWidth, height));
    }
}
