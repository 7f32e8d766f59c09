namespace Corvane.Gui.Services;

/// <summary>A simple picture of a town. Which buildings it shows depends only on the player's level in that town.</summary>
public sealed class TownSkyline : UIComponent
{
    /// <summary>The height of the picture to which the sizes in <see cref="Buildings"/> refer, in UI units.</summary>
    const float DrawnHeight = 452;

    /// <summary>The buildings from back to front, with the level at which each appears. X and Y are fractions of the picture's width and height.</summary>
    static readonly (int Level, string Building, float X, float Y, float Size)[] Buildings =
    [
        (20, "observatory3", .1f, .5f, 250), (12, "harbourSchool3", .29f, .48f, 250), (9, "kettleCafe3", .71f, .47f, 240),
        (15, "winterGarden2", .91f, .5f, 250), (7, "lilyHouse3", .26f, .67f, 220), (1, "cityHall", .5f, .58f, 300),
        (16, "rayHouse4", .74f, .67f, 230), (18, "milkFactory", .93f, .72f, 210), (14, "sugarFactory", .08f, .82f, 210),
        (1, "farmBarn", .37f, .81f, 230), (1, "bakery", .61f, .84f, 210), (5, "cowshed", .83f, .86f, 200),
    ];

    readonly List<(int Level, Image Picture)> _buildings = [];
    readonly Image _mist = new() { Color = Palette.Stone.Fade(.55f), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    public TownSkyline(float width, float height)
    {
        Rect.Size = new(width, height);
        With = [new ShapeImage { Shape = new PlateShape(Palette.White, 30), TakesPointers = false }, new Mask()];
        this.Add(
            new ShapeImage { Shape = new SkyShape(.3f, 0), TakesPointers = false }.At(0, 0, width, height * 1.2f),
            new ShapeImage { Shape = new PlateShape(Color.Hex(0x86C63F), 60), TakesPointers = false }.At(-80, height * .6f, width + 160, height));
        foreach (var (level, building, x, y, size) in Buildings)
        {
            var picture = Icons.Image(building, size * height / DrawnHeight);
            _buildings.Add((level, picture));
            this.Add(picture.Around(x * width, y * height));
        }
        this.Add(_mist);
    }

    /// <param name="isGone">Whether the town will be lost. The picture is then grey.</param>
    public void Show(int level, bool isGone = false)
    {
        foreach (var (needed, picture) in _buildings)
        {
            picture.Object.Active = needed <= level;
            picture.Material = isGone ? Grey.Material : null;
        }
        _mist.Object.Active = isGone;
    }
}
