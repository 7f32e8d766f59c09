using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows all main rewards of the digging event, each in a pit. The player chooses one and pays for it with keys.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>, IModalScreen
{
    /// <summary>The distance from the top of the screen to the grass in which the pits are, in UI units.</summary>
    const float GrassTop = 430;

    /// <summary>Ray's words on the screen that hands over a main reward.</summary>
    public static readonly Lkey Yours = "It's yours, Mayor. The photograph is mine.";
    static readonly Lkey Header = "Ray's Finds";

    readonly Panel _keys = new();
    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards = new(() => new()) { container = CreateRow() };

    /// <summary>A place above each pit. The main rewards that the player already has stand there, on the grass.</summary>
    readonly Row _places = CreateRow();

    public MainRewardScreen()
    {
        var sheet = new Panel { With = [new WindowFit(1920)] }.Sized(1920, 1080).In(Anchor.Center);
        // The earth and the grass extend beyond the sheet, so that they also fill wide and high windows.
        string cells = string.Join('/', Enumerable.Repeat(new string('#', 24), 10));
        var earth = new PieceShape(PieceShape.Material.Earth, cells, Cell: 120) { Gap = 0, Radius = 4 };
        sheet.Add(
            _places.In(Anchor.FillTop),
            new MainRewardTown().In(Anchor.Fill),
            earth.Drawn().In(Anchor.Top, new(0, GrassTop + 22, 0, 0)),
            PieceShape.Turf(cells: 50, cell: 54).Drawn().In(Anchor.Top, new(0, GrassTop, 0, 0)),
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
        _mainRewards.SetData(progress.MainRewards.Select((_, index) => new EventMainRewardView.Data(index, behavior, this)));
        return ShowOwnedRewards(progress);
    }

    static Row CreateRow() => new() { Gap = 56, Align = new(.5f, 0) };

    /// <summary>Shows the main rewards that the player already has. Only farm decorations have a model.</summary>
    async Task ShowOwnedRewards(IEventWithMainRewardProgress progress)
    {
        ItemStack[] rewards = [.. progress.MainRewards.Select(item => item.reward)];
        Panel[] places = [.. rewards.Select(_ => new Panel().Sized(BuriedFindView.Width, GrassTop))];
        _places.Refill(places);
        for (int i = 0; i < rewards.Length; i++)
        {
            bool isOwned = !progress.IsAvailableReward(i);
            if (isOwned && rewards[i].stackType == StackType.FarmDecor)
                await FrontView.AddTo(places[i], rewards[i].decorData.view.guid, BuriedFindView.Width / 2, GrassTop - 6, 190);
        }
    }
}
