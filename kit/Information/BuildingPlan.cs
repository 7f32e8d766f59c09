namespace Corvane.Kit;

/// <summary>A blueprint with the picture of a future building. To the right of the picture, a column shows what the building will give.</summary>
public sealed class BuildingPlan : UIComponent
{
    /// <summary>The usual width and height of the picture, in UI units. It reaches beyond the upper edge of the blueprint.</summary>
    public const float PictureSize = 420;

    /// <summary>The width of the column with the gains, in UI units.</summary>
    const float GainsWidth = 208;

    /// <summary>The distances of the first gain from the top of the blueprint, and of each further one from the previous one.</summary>
    const float GainsTop = 90, GainStep = 92;

    /// <summary>Creates an empty blueprint. Its dimension lines are below and beside the picture, and end where the column begins.</summary>
    public BuildingPlan() => With = [new BlueprintShape { Measured = .62f }.Drawn()];

    /// <summary>Shows a building, which grows out of the ground, in place of the previous one.</summary>
    /// <param name="picture">The picture of the building.</param>
    /// <param name="gains">What the building will give: the name of an icon, and an amount. The first one is shown larger.</param>
    /// <param name="level">The level that the building will have. Null shows none.</param>
    public void Show(UIComponent picture, IEnumerable<(string Icon, int Amount)> gains, int? level = null)
    {
        this.Refill(picture.In(Anchor.Bottom, new(0, 0, GainsWidth, 8)));
        picture.Object.Scale = Vector3.Zero;
        picture.Object.ScaleTo(1, .2f, Ease.OutBack).InRealTime().After(.12f);
        foreach (var (index, (icon, amount)) in gains.Index())
        {
            var pill = index == 0 ? new Pill(66, new Amount(icon, $"+{amount}", 42)) : new Pill(54, new Amount(icon, $"+{amount}", 34));
            this.Add(pill.In(Anchor.TopRight, new(0, GainsTop + index * GainStep, 24, 0)));
        }
        if (level is { } number)
            this.Add(new LevelPlate(number).On(Anchor.TopRight, 14, 4));
    }
}
