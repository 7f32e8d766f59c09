using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A postcard from an expedition. Its left part shows the boat's route on a map, the right part a greeting, and rewards as stamps.</summary>
sealed class JourneyPostcard : UIComponent
{
    public const float Width = 1440, Height = 740;

    const float MapWidth = 704;

    /// <summary>The map is drawn large and then scaled down, because its lanterns would otherwise be too big.</summary>
    readonly RiverMap _map = new(new(1000, 680)) { Object = { Scale = new(.62f) } };

    readonly Panel _awardsState = new();
    readonly Grid _stamps = new() { CellSize = new(156, 196), Gap = new(10) };

    /// <param name="awards">The words above the stamps.</param>
    public JourneyPostcard(LString greeting, LString awards, BlockButton button)
    {
        var greetingLabel = Lettering.Sentence("", 36).Localized(greeting);
        var awardsLabel = Lettering.Sentence("", 32).Localized(awards);
        // A full row of stamps is a little wider than the words, so it begins further left.
        _awardsState.Add(awardsLabel.Sized(height: 44).In(Anchor.FillTop), _stamps.In(Anchor.TopLeft, new(-8, 56, 0, 0)));
        var words = new Column { Gap = 10, Stretches = true, Children = [greetingLabel.Sized(height: 100), _awardsState.Sized(height: 280)] };
        var rightPart = new Panel { Children = [words.In(Anchor.Fill), button.Sized(height: 124).In(Anchor.FillBottom)] };
        var divider = new PlateShape(Palette.Biscuit, 2).Drawn();
        Rect.Size = new(Width, Height);
        With = [new BlockShape(Palette.Card with { Face = Palette.Paper }, 20, 9).Drawn()];
        Children =
        [
            _map.On(Anchor.Left, MapWidth / 2, 10),
            divider.Sized(4, Height - 130).On(Anchor.Left, MapWidth, 5),
            rightPart.In(Anchor.Fill, new(MapWidth + 38, 110, 58, 76))
        ];
    }

    public void Show(ExpeditionEventPromoBehaviour journey, IReadOnlyList<ItemStack> rewards)
    {
        ShowRoute(journey);
        _awardsState.Object.Active = rewards.Count > 0;
        ShowStamps([.. rewards.Group()]);
    }

    void ShowRoute(ExpeditionEventPromoBehaviour journey)
    {
        // The boat stays where the player saw it last. A score that is too high was stored during an earlier event.
        int seen = ExpeditionAwardProgressView.SeenScore;
        int score = Math.Min(seen, journey.Progress?.Score ?? seen);
        var route = new RiverMapScale(journey.AwardData.personalAwards);
        // The event is over, so the stages show neither awards nor the scores for them.
        var stages = route.GetStages(score).Select(stage => new RiverMap.Stage(stage.IsReached));
        _map.Show(route.GetPosition(score), [.. stages]);
    }

    /// <summary>Shows the rewards as stamps. Four fit beside each other. If there are more, all of them are smaller, so that seven fit.</summary>
    void ShowStamps(ItemStack[] rewards)
    {
        bool isSmall = rewards.Length > 4;
        _stamps.Columns = isSmall ? 7 : 4;
        _stamps.Object.Scale = new(isSmall ? .55f : 1);
        _stamps.Refill(rewards.Select((reward, index) => new Stamp(reward.GetIcon(), reward.amount, index)));
    }
}
