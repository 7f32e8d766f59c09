using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.World;

namespace Corvane.Gui.Games;

/// <summary>Shows the end of an event on an expedition: a postcard with the boat's route, and the last rewards as stamps.</summary>
public sealed class ExpeditionEndScreen : UIScreen, IScreenSetup<ExpeditionEndScreen.Data>
{
    const float Width = 1440, Height = 740, Left = 742, Right = 640;

    /// <summary>How long the rewards are shown in the town before they fly to their counters, in seconds.</summary>
    const float DropDelay = 2;

    static readonly Lkey Header = "Home again", Desc = "Everybody is back and almost dry.", Awards = "And this came along:";

    static readonly Color[] Fields = [Color.Hex(0xF9DDA0), Color.Hex(0xD9C6F0), Color.Hex(0xCFE6A8), Color.Hex(0xBFE0F5)];

    readonly NewestLoad _figures = new();
    readonly Panel _card =
        new() { With = [new ShapeImage { Shape = new BlockShape(Palette.Card with { Face = Palette.Paper }, 20, 9), TakesPointers = false }] };
    readonly Panel _character = new(), _stamps = new(), _awardsState = new();

    /// <summary>The map of the boat's route. It is drawn large and then scaled down, because its lanterns would otherwise be too big.</summary>
    readonly RiverMap _map = new(new(1000, 680)) { Object = { Scale = new(.62f) } };
    Data? _data;
    bool _promoShowed;

    public ExpeditionEndScreen()
    {
        HomeButton.Clicked = Close;
        _card.Object.Angles = new(0, 0, -1.6f);
        _awardsState.Add(Lettering.Sentence("", 32).Localized(Awards).At(0, 0, Right, 44), _stamps.At(-8, 56));
        _card.Add(
            _map.Around(354, 360), new ShapeImage { Shape = new PlateShape(Palette.Biscuit, 2), TakesPointers = false }.At(702, 60, 4, Height - 130),
            Lettering.Sentence("", 36).Localized(Desc).At(Left, 110, Right, 100), _awardsState.At(Left, 220, Right, 280), HomeButton.At(Left, 540, Right, 124));
        var ribbon = new Ribbon("", Tone.Sky, 58, 700);
        ribbon.Localized(Header);
        var scene = new Panel { Rect = { Size = new(1920, 1080) } };
        scene.Add(_card.At(400, 190, Width, Height), ribbon.Around(400 + Width / 2, 170), _character.At(0, 0));
        Children = [scene];
    }

    public BlockButton HomeButton { get; } = new(Tone.Leaf, "", 28) { Icon = "boat", FontSize = 46 };

    /// <param name="Behavior">The event.</param>
    /// <param name="Rewards">The rewards that the player gets at the end of the event.</param>
    /// <param name="Guid">The details of the event for analytics, as JSON.</param>
    public sealed record Data(ExpeditionEventPromoBehaviour Behavior, IReadOnlyList<ItemStack> Rewards, string Guid);

    ItemStack[] Rewards => [.. _data!.Rewards.Group()];

    public Task Setup(Data data)
    {
        (_data, _promoShowed) = (data, false);
        _awardsState.Object.Active = data.Rewards.Count > 0;
        HomeButton.Localized(data.Rewards.Count > 0 ? GlobalKeys.Collect : GlobalKeys.Ok);
        _stamps.Object.DestroyChildren();
        // If there are many stamps, they must be smaller to fit.
        var (columns, size) = Rewards.Length > Fields.Length ? (7, .55f) : (Fields.Length, 1);
        _stamps.Object.Scale = new(size);
        foreach (var (index, reward) in Rewards.Index())
            _stamps.Add(CreateStamp(reward, index).At(index % columns * 166, index / columns * 206, 156, 196));
        ShowRiverMap(data.Behavior);
        return data.Behavior.ExpeditionData?.avatarCharacter is { } traveller
            ? _figures.Show(this, App.Assets.LoadAsync<Sprite>(traveller.full.guid), ShowCharacter)
            : Task.CompletedTask;
    }

    /// <summary>Closes the screen. If the event has a <c>neededQuestOnFinish</c>, first shows a <see cref="FarrowindMigrationScreen"/>.</summary>
    public override void Close()
    {
        if (Locked)
            return;
        if (!_promoShowed && _data?.Behavior.Data.neededQuestOnFinish is { } quest && Expeditions.InstanceReadonly.IsNodeCompleted(quest))
            ShowPromo().Forget();
        else
            base.Close();
    }

    protected internal override async Task OnClose()
    {
        await base.OnClose();
        if (WorldController.Instance is not { } world)
            return;
        if (world.IsAtHome)
            DropSystem.Drop(Rewards, world.CameraController.WorldFocus, waitDelay: DropDelay);
        else
            world.ChangeSceneToHome().Forget();
    }

    protected override void Arrange() => _card.Object.Parent!.Scale = new(FitWidth(1920));

    protected override void OnDestroy() => _figures.Cancel();

    /// <summary>Shows the river map with the progress that the player saw last.</summary>
    void ShowRiverMap(ExpeditionEventPromoBehaviour journey)
    {
        int seen = ExpeditionAwardProgressView.StorageData.Data.LastScore, score = Math.Min(seen, journey.Progress?.Score ?? seen);
        var route = new RiverMapScale(journey.AwardData.personalAwards);
        _map.Show(route.GetPosition(score), [.. route.GetStages(score).Select(stage => new RiverMap.Stage(stage.IsReached))]);
    }

    async Task ShowPromo()
    {
        using (Lock())
            await FarrowindMigrationScreen.ShowPromo(FarrowindMigrationScreen.TriggerType.EndExpedition, _data!.Guid);
        _promoShowed = true;
        Close();
    }

    void ShowCharacter(Sprite picture)
    {
        _character.Object.DestroyChildren();
        _character.Add(new Figure(picture, 760).OnFoot(232, 1064));
    }

    static Panel CreateStamp(ItemStack reward, int index)
    {
        var stamp = new Panel
        {
            With = [new ShapeImage { Shape = new StampShape(Fields[index % Fields.Length]), TakesPointers = false }],
            Object = { Angles = new(0, 0, index % 2 == 0 ? 1.5f : -2) }
        };
        stamp.Add(Icons.Image(reward.GetIcon(), 118).Around(78, 80), Lettering.Outlined($"{reward.amount}", 38).Around(78, 152));
        return stamp;
    }
}
