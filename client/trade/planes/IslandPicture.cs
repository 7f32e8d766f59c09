namespace Corvane.Gui.Trade;

/// <summary>Creates pictures that show what an island offers.</summary>
static class IslandPicture
{
    /// <summary>Creates the preview of an island that the player can buy: its model in the water, its name, its goods and the duration of a flight.</summary>
    public static Panel Create(HydroplaneIslandData data)
    {
        var island = new UIPrefabView { IsOnWater = true };
        // The model of an island has the same name as its record.
        island.Set(new AssetReferenceGameObject { guid = data.name });
        var words = new Column
        {
            Gap = 16,
            Align = new(.5f),
            // Moves the words down, beside the land. The upper part of the model consists of palms.
            Padding = new(0, 90, 0, 0),
            Children =
            [
                Lettering.Outlined("", 38).Localized(data.caption).Centred().Sized(370, 90),
                new Pill(76, [.. CreateIcons(data, 96)]),
                new Pill(48, Lettering.Plain("", 28).Localized(IslandInfoScreen.DurationKey), CreateFlightTime(data))
            ]
        };
        return new()
        {
            With = [new PlateShape(Color.Hex(0x4BD4FB), 30).Drawn()],
            Children = [new Row { Align = new(.5f), Gap = 10, Children = [island.Sized(450, 340), words] }.In(Anchor.Fill)]
        };
    }

    public static Row CreateGoods(HydroplaneIslandData data, float size, float gap) =>
        new() { Gap = gap, Align = new(.5f), Children = [.. CreateIcons(data, size)] };

    public static TimeLabel CreateFlightTime(HydroplaneIslandData data) =>
        new TimeLabel("", Palette.Cocoa, 28).Localized(new LDuration(data.deliveryTime, Duration.Countdown));

    /// <summary>Creates an icon for each item that a flight can bring. An island can offer the same item in several amounts.</summary>
    static IEnumerable<UIComponent> CreateIcons(HydroplaneIslandData data, float size) =>
        data.award.Select(award => award.award).DistinctBy(stack => stack.itemId).Select(stack => Icons.Inline(stack.GetIcon(), size));
}
