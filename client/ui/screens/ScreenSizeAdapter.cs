using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Fits a screen to the shape of the display: very wide ones have round corners and notches, which nothing important may touch.</summary>
public sealed class ScreenSizeAdapter : UIComponent
{
    /// <summary>The table is written for a height of 1152, the kit for one of 1080.</summary>
    const float KitUnits = 1080 / 1152f;

    /// <summary>If two fit equally well, the first one counts.</summary>
    static readonly Settings[] sets =
    [
        new(new(16, 9)),
        new(new(16, 10)),
        new(new(3, 2)),
        new(new(4, 3)),
        new(new(19.5f, 9)) { offsetMin = new(117, 30), offsetMax = new(-117, 0), referenceResolution = new(2436, 1125) },
    ];

    /// <summary>What stays clear of the edges.</summary>
    public required UIRect[] safeAreas { get; init; }

    /// <summary>Scales the screen.</summary>
    public required Canvas mainScaler { get; init; }

    /// <param name="screen">The shape of the display, as in "16 to 9".</param>
    public sealed record Settings(Vector2 screen)
    {
        /// <summary>From the lower left corner.</summary>
        public Vector2 offsetMin { get; init; }

        /// <summary>From the upper right corner, so not positive.</summary>
        public Vector2 offsetMax { get; init; }

        public Vector2 referenceResolution { get; init; } = new(2048, 1152);

        public float Aspect => screen.X / screen.Y;
    }

    /// <summary>The settings whose shape is nearest.</summary>
    public static Settings Find(float aspect) => sets.MinBy(settings => MathF.Abs(settings.Aspect - aspect))!;

    protected override void OnEnable()
    {
        OwnWhileEnabled(App.Window.Resized.Follow(DoAlign));
        DoAlign();
    }

    void DoAlign()
    {
        var size = App.Window.Size;
        // A minimised window has none.
        if (size.Y <= 0)
            return;
        var settings = Find(size.X / size.Y);
        Vector2 min = settings.offsetMin * KitUnits, max = settings.offsetMax * KitUnits;
        foreach (var area in safeAreas)
            area.Margins = new(min.X, -max.Y, -max.X, min.Y);
        mainScaler.ReferenceSize = KitCanvas.Narrowest * (settings.referenceResolution.Y * KitUnits / KitCanvas.Narrowest.Y);
    }
}
