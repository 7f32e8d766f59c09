using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows all main rewards of the digging event, each in a pit. The player chooses one and pays for it with keys.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>, IModalScreen
{
    static readonly Lkey Header = "Ray's Finds";

    /// <summary>The distance from the top of the screen to the grass in which the pits are, in UI units.</summary>
    const float GrassTop = 430;

    readonly Panel _keys = new();
    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards = new(() => new()) { container = CreateRow() };

    /// <summary>A place on the grass above each pit, for a main reward that the player already has.</summary>
    readonly Row _places = CreateRow();

    public MainRewardScreen()
    {
        // The earth and the grass extend beyond the sheet, so that they also fill wide and high windows.
        var earth = PieceShape.Soil(columns: 24, rows: 10, cell: 120).Drawn();
        var grass = PieceShape.Turf(cells: 50, cell: 54).Drawn();
        var sheet = new Panel { With = [new WindowFit(1920)] }.Sized(1920, 1080).In(Anchor.Center);
        sheet.Add(
            _places.In(Anchor.FillTop),
            new MainRewardTown().In(Anchor.Fill),
            earth.In(Anchor.Top, new(0, GrassTop + 22, 0, 0)),
            grass.In(Anchor.Top, new(0, GrassTop, 0, 0)),
            _mainRewards.container.Sized(height: BuriedFindView.Height).In(Anchor.FillTop, new(0, GrassTop - BuriedFindView.Beam, 0, 0)),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _keys.Sized(190, 60).In(Anchor.TopRight, new(0, 32, 140, 0)),
            RoundButton.Close(Close).In(Anchor.TopRight, new(0, 26, 22, 0)));
        Children = [new ShapeImage { Shape = new MeadowShape() }.In(Anchor.Fill), sheet];
    }

    public IEnumerable<BuriedFindView> MainRewards => _mainRewards.Elements;

    public Task Setup(IEventWithMainRewardBehavior behavior)
    {
        var progress = behavior.MainRewardProgress!;
        _keys.Refill(new ResourceCount(progress.MainRewardCost, 190).In(Anchor.TopLeft));
        // The view of a reward closes this screen when the player has bought the reward.
        _mainRewards.SetData(progress.MainRewards.Select((_, index) => new EventMainRewardView.Data(index, behavior, screen: this)));
        return ShowOwnedRewards(progress);
    }

    /// <summary>Creates a row in the middle. The pits and the places above them have the same width, so they are in line.</summary>
    static Row CreateRow() => new() { Gap = 56, Align = new(.5f, 0) };

    /// <summary>Puts the main rewards that the player already has on the grass above their pits. Only farm decorations have a model.</summary>
    async Task ShowOwnedRewards(IEventWithMainRewardProgress progress)
    {
        var rewards = progress.MainRewards.Select(item => (item.reward, Place: new Panel().Sized(BuriedFindView.Width, GrassTop))).ToArray();
        // This destroys the places of an earlier call. If that is still loading models, it no longer shows them.
        _places.Refill(rewards.Select(item => item.Place));
        foreach (var (index, (reward, place)) in rewards.Index())
            if (!progress.IsAvailableReward(index) && reward.stackType == StackType.FarmDecor)
                await FrontView.AddTo(place, reward.decorData.view.guid, BuriedFindView.Width / 2, GrassTop - 6, height: 190);
    }
}
