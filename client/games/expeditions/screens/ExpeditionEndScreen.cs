using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>Shows the end of an event on an expedition: a postcard with the boat's route, and the last rewards as stamps.</summary>
public sealed class ExpeditionEndScreen : UIScreen, IScreenSetup<ExpeditionEndScreen.Data>
{
    /// <summary>The position and size of the postcard, in UI units. Its left part shows the map, the right part the words and stamps.</summary>
    const float Left = 400, Top = 190, Width = 1440, Height = 740, MapWidth = 704;

    static readonly Lkey Header = "Home again", Desc = "Everybody is back and almost dry.", Awards = "And this came along:";

    static readonly Color[] StampColors = [Color.Hex(0xF9DDA0), Color.Hex(0xD9C6F0), Color.Hex(0xCFE6A8), Color.Hex(0xBFE0F5)];

    readonly Panel _scene = new() { With = [new WindowFit(1920)] }, _awardsState = new();
    readonly CharacterFigure _character = new(760);
    readonly Grid _stamps = new() { CellSize = new(156, 196), Gap = new(10) };

    /// <summary>The map of the boat's route. It is drawn large and then scaled down, because its lanterns would otherwise be too big.</summary>
    readonly RiverMap _map = new(new(1000, 680)) { Object = { Scale = new(.62f) } };
    Data _data = null!;

    /// <summary>Whether the screen has already advertised another game, so that it can close.</summary>
    bool _promoShowed;

    public ExpeditionEndScreen()
    {
        HomeButton.Clicked = Close;
        var card = CreateCard();
        card.Object.Angles = new(0, 0, -1.6f);
        var ribbon = new Ribbon("", Tone.Sky, 58, 700);
        ribbon.Localized(Header);
        _scene.Add(
            card.Sized(Width, Height).In(Anchor.TopLeft, new(Left, Top, 0, 0)),
            ribbon.Around(Left + Width / 2, Top - 20),
            _character.OnFoot(232, 1064));
        Children = [_scene.Sized(1920, 1080)];
    }

    public BlockButton HomeButton { get; } = new(Tone.Leaf, "", 28) { Icon = "boat", FontSize = 46 };

    /// <param name="Guid">The details of the event for analytics, as JSON.</param>
    public sealed record Data(ExpeditionEventPromoBehaviour Behavior, IReadOnlyList<ItemStack> Rewards, string Guid);

    public Task Setup(Data data)
    {
        _data = data;
        _promoShowed = false;
        _awardsState.Object.Active = data.Rewards.Count > 0;
        HomeButton.Localized(data.Rewards.Count > 0 ? GlobalKeys.Collect : GlobalKeys.Ok);
        ShowStamps([.. data.Rewards.Group()]);
        ShowRiverMap(data.Behavior);
        return _character.Show(data.Behavior.ExpeditionData?.avatarCharacter);
    }

    public override void Close()
    {
        if (!Locked)
            AdvertiseAndClose().Forget();
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        if (WorldController.Instance is not { } world)
            return;
        // The wallet already contains the rewards, so nothing is lost if they don't fly because another scene loads.
        if (world.IsAtHome)
            DropSystem.Drop(_data.Rewards.Group(), world.CameraController.WorldFocus);
        else
            world.ChangeSceneToHome().Forget();
    }

    /// <summary>Closes the screen. If the player has completed a certain quest of the event, first advertises another game.</summary>
    async Task AdvertiseAndClose()
    {
        if (!_promoShowed && _data.Behavior.Data.neededQuestOnFinish is { } quest && Expeditions.InstanceReadonly.IsNodeCompleted(quest))
        {
            using (Lock())
                await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.EndExpedition, _data.Guid);
            _promoShowed = true;
        }
        base.Close();
    }

    /// <summary>Creates the postcard: the map on the left, the words, rewards and button on the right, and a line between them.</summary>
    Panel CreateCard() => new()
    {
        With = [new BlockShape(Palette.Card with { Face = Palette.Paper }, 20, 9).Drawn()],
        Children =
        [
            _map.On(Anchor.Left, MapWidth / 2, 10),
            new PlateShape(Palette.Biscuit, 2).Drawn().Sized(4, Height - 130).On(Anchor.Left, MapWidth, 5),
            CreateWords().In(Anchor.Fill, new(MapWidth + 38, 110, 58, 76))
        ]
    };

    Panel CreateWords()
    {
        // A full row of stamps is a little wider than the words, so it begins further left.
        _awardsState.Add(
            Lettering.Sentence("", 32).Localized(Awards).Sized(height: 44).In(Anchor.FillTop),
            _stamps.In(Anchor.TopLeft, new(-8, 56, 0, 0)));
        var greeting = Lettering.Sentence("", 36).Localized(Desc);
        return new()
        {
            Children =
            [
                new Column { Gap = 10, Stretches = true, Children = [greeting.Sized(height: 100), _awardsState.Sized(height: 280)] }.In(Anchor.Fill),
                HomeButton.Sized(height: 124).In(Anchor.FillBottom)
            ]
        };
    }

    /// <summary>Shows the rewards as stamps. Four fit beside each other. If there are more, all of them are smaller, so that seven fit.</summary>
    void ShowStamps(ItemStack[] rewards)
    {
        var (columns, scale) = rewards.Length <= 4 ? (4, 1) : (7, .55f);
        _stamps.Columns = columns;
        _stamps.Object.Scale = new(scale);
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

    /// <summary>Shows how far the boat has come, without the awards on its way.</summary>
    void ShowRiverMap(ExpeditionEventPromoBehaviour journey)
    {
        // The boat stays where the player saw it last. A score that is too high was stored during an earlier event.
        int seen = ExpeditionAwardProgressView.SeenScore;
        int score = Math.Min(seen, journey.Progress?.Score ?? seen);
        var route = new RiverMapScale(journey.AwardData.personalAwards);
        _map.Show(route.GetPosition(score), [.. route.GetStages(score).Select(stage => new RiverMap.Stage(stage.IsReached))]);
    }
}
