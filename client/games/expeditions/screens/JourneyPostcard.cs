using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A postcard from an expedition. Its left part shows the boat's route on a map, the right part a greeting, and rewards as stamps.</summary>
sealed class JourneyPostcard : UIComponent
{
    public const float Width = 1440, Height = 740;

    const float MapWidth = 704;

    static readonly Color[] StampColors = [Color.Hex(0xF9DDA0), Color.Hex(0xD9C6F0), Color.Hex(0xCFE6A8), Color.Hex(0xBFE0F5)];

    /// <summary>The map is drawn large and then scaled down, because its lanterns would otherwise be too big.</summary>
    readonly RiverMap _map = new(new(1000, 680)) { Object = { Scale = new(.62f) } };

    readonly Panel _awardsState = new();
    readonly Grid _stamps = new() { CellSize = new(156, 196), Gap = new(10) };

    /// <param name="awards">The words above the stamps.</param>
    public JourneyPostcard(LString greeting, LString awards, BlockButton button)
    {
        _awardsState.Add(
            Lettering.Sentence("", 32).Localized(awards).Sized(height: 44).In(Anchor.FillTop),
            // A full row of stamps is a little wider than the words, so it begins further left.
            _stamps.In(Anchor.TopLeft, new(-8, 56, 0, 0)));
        var words = new Column { Gap = 10, Stretches = true };
        words.Add(Lettering.Sentence("", 36).Localized(greeting).Sized(height: 100), _awardsState.Sized(height: 280));
        var rightPart = new Panel { Children = [words.In(Anchor.Fill), button.Sized(height: 124).In(Anchor.FillBottom)] };
        Rect.Size = new(Width, Height);
        With = [new BlockShape(Palette.Card with { Face = Palette.Paper }, 20, 9).Drawn()];
        Children =
        [
            _map.On(Anchor.Left, MapWidth / 2, 10),
            new PlateShape(Palette.Biscuit, 2).Drawn().Sized(4, Height - 130).On(Anchor.Left, MapWidth, 5),
            rightPart.In(Anchor.Fill, new(MapWidth + 38, 110, 58, 76))
        ];
    }

    public void Show(ExpeditionEventPromoBehaviour journey, IReadOnlyList<ItemStack> rewards)
    {
        // The boat stays where the player saw it last. A score that is too high was stored during an earlier event.
        int seen = ExpeditionAwardProgressView.SeenScore;
        int score = Math.Min(seen, journey.Progress?.Score ?? seen);
        var route = new RiverMapScale(journey.AwardData.personalAwards);
        // Without the awards on the boat's way.
        _map.Show(route.GetPosition(score), [.. route.GetStages(score).Select(stage => new RiverMap.Stage(stage.IsReached))]);
        _awardsState.Object.Active = rewards.Count > 0;
        ShowStamps([.. rewards.Group()]);
    }

    /// <summary>Shows the rewards as stamps. Four fit beside each other. If there are more, all of them are smaller, so that seven fit.</summary>
    void ShowStamps(ItemStack[] rewards)
    {
        bool isSmall = rewards.Length > 4;
        _stamps.Columns = isSmall ? 7 : 4;
        _stamps.Object.Scale = new(isSmall ? .55f : 1);
        _stamps.Refill(rewards.Select(CreateStamp));
    }

    static Panel CreateStamp(ItemStack reward, int index)
    {
        var stamp = new Panel
        {
            With = [new StampShape(StampColors[index % StampColors.Length]).Drawn()],
            Children = [Icons.Image(reward.GetIcon(), 118).On(Anchor.Top, y: 80), Lettering.Outlined($"{reward.amount}", 38).On(Anchor.Top, y: 152)]
        };
        // The stamps are glued on a little crookedly.
        stamp.Object.Angles = new(0, 0, index % 2 == 0 ? 1.5f : -2);
        return stamp;
    }
}
