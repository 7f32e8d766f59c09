using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows all main rewards of the digging event, each in a pit. The player chooses one and pays for it with keys.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>, IModalScreen
{
    /// <summary>Ray's words when he hands over a main reward. They are shown on another screen, but the key of the text contains the name of this class.</summary>
    public static readonly Lkey Yours = "It's yours, Mayor. The photograph is mine.";
    static readonly Lkey Header = "Ray's Finds";

    /// <summary>The distance from the top of the screen to the grass in which the pits are, in UI units.</summary>
    const float GrassTop = 430;

    readonly Panel _keys = new();
    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards = new(() => new()) { container = CreateRow() };

    /// <summary>A place on the grass above each pit, for a main reward that the player already has.</summary>
    readonly Row _places = CreateRow();

    public MainRewardScreen()
    {
        var sheet = new Panel { With = [new WindowFit(1920)] }.Sized(1920, 1080).In(Anchor.Center);
        // The earth and the grass extend beyond the sheet, so that they also fill wide and high windows.
        sheet.Add(
            _places.In(Anchor.FillTop),
            new MainRewardTown().In(Anchor.Fill),
            PieceShape.Soil(columns: 24, rows: 10, cell: 120).Drawn().In(Anchor.Top, new(0, GrassTop + 22, 0, 0)),
            PieceShape.Turf(cells: 50, cell: 54).Drawn().In(Anchor.Top, new(0, GrassTop, 0, 0)));
        sheet.Add(_mainRewards.container.Sized(height: BuriedFindView.Height).In(Anchor.FillTop, new(0, GrassTop - BuriedFindView.Beam, 0, 0)));
        sheet.Add(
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

    /// <summary>Puts the main rewards that the player already has on the grass above their pits. Only farm decorations have a model.</summary>
    async Task ShowOwnedRewards(IEventWithMainRewardProgress progress)
    {
        ItemStack[] rewards = [.. progress.MainRewards.Select(item => item.reward)];
        Panel[] places = [.. rewards.Select(_ => new Panel().Sized(BuriedFindView.Width, GrassTop))];
        // If an earlier call is still loading, it adds nothing more, because its places no longer exist.
        _places.Refill(places);
        for (int i = 0; i < rewards.Length; i++)
        {
            bool isOwned = !progress.IsAvailableReward(i);
            // Awaiting the models one by one takes no extra time, because the pits are already loading all of them.
            if (isOwned && rewards[i].stackType == StackType.FarmDecor)
                await FrontView.AddTo(places[i], rewards[i].decorData.view.guid, BuriedFindView.Width / 2, GrassTop - 6, height: 190);
        }
    }
}
