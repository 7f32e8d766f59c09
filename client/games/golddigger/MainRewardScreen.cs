using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows all main rewards of the digging event. The player chooses one and pays for it with keys.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>
{
    const float Width = 1920, Gap = 56;

    /// <summary>The distance of the ground from the top of the screen, in UI units. The earth begins there.</summary>
    const float Ground = 452;

    /// <summary>The size of the earth, in cells. It is enough for very wide and very high windows.</summary>
    const int Columns = 24, Rows = 10;

    /// <summary>Ray's words on the screen that hands over a main reward.</summary>
    public static readonly Lkey Yours = "It's yours, Mayor. The photograph is mine.";
    static readonly Lkey Header = "Ray's Finds";

    readonly Panel _sheet = new() { Rect = { Anchor = Anchor.Center, Size = new(Width, 1080) } };
    readonly Panel _keys = new(), _town = new();

    /// <summary>The main rewards that the player already has. They stand on the grass.</summary>
    readonly Panel _ownedRewards = new();

    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards =
        new(() => new()) { container = new Row { Gap = Gap, Align = new(.5f, 0) } };

    public MainRewardScreen()
    {
        string cells = string.Join('/', Enumerable.Repeat(new string('#', Columns), Rows));
        var earth = PieceShape.Of(PieceShape.Material.Earth, cells, 120) with { Gap = 0, Radius = 4 };
        _sheet.Add(
            _ownedRewards.In(Anchor.Fill),
            _town.In(Anchor.Fill),
            new ShapeImage { Shape = earth }.In(Anchor.Top, new(0, Ground, 0, 0)),
            new ShapeImage { Shape = PieceShape.Turf(50, 54) }.In(Anchor.Top, new(0, Ground - 22, 0, 0)),
            _mainRewards.container.Sized(height: BuriedFindView.Height).In(Anchor.FillTop, new(0, Ground - 66, 0, 0)),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _keys.Sized(190, 60).In(Anchor.TopRight, new(0, 32, 140, 0)),
            RoundButton.Close(Close).In(Anchor.TopRight, new(0, 26, 22, 0)));
        Children = [new ShapeImage { Shape = new MeadowShape() }.In(Anchor.Fill), _sheet];
        ShowTown().Forget();
    }

    public IEnumerable<BuriedFindView> MainRewards => _mainRewards.Elements;

    /// <summary>Does nothing, so that a click beside the rewards doesn't close the screen.</summary>
    public override void OutsideClick() { }

    public Task Setup(IEventWithMainRewardBehavior behavior)
    {
        _keys.Object.DestroyChildren();
        if (behavior.MainRewardProgress is { MainRewardCost: var cost })
            _keys.Add(new ResourceCount(cost, 190).In(Anchor.TopLeft));
        _mainRewards.SetData((behavior.MainRewardProgress?.MainRewards ?? []).Select((_, index) => new EventMainRewardView.Data(index, behavior, this)));
        return ShowOwnedRewards(behavior.MainRewardProgress);
    }

    protected override void Arrange() => _sheet.Object.Scale = new(FitWidth(Width));

    /// <summary>Adds the background above the ground: houses, trees and characters.</summary>
    async Task ShowTown()
    {
        await FrontView.AddTo(_town, "oak1", 90, 250, 290);
        await FrontView.AddTo(_town, "kettleCafe3", 740, 250, 330);
        await FrontView.AddTo(_town, "oak2", 480, 262, 250);
        await FrontView.AddTo(_town, "lilyHouse3", 1190, 250, 330);
        await FrontView.AddTo(_town, "linden1", 965, 272, 210);
        await FrontView.AddTo(_town, "bakery", 1610, 250, 330);
        await FrontView.AddTo(_town, "linden2", 1400, 272, 210);
        await FrontView.AddTo(_town, "oak3", 1850, 270, 260);
        await FrontView.AddTo(_town, "ray", 520, 420, 170, "joy");
        await FrontView.AddTo(_town, "zazoza", 960, 420, 110, "idle");
        await FrontView.AddTo(_town, "lisa", 1400, 420, 170, "wave");
    }

    /// <summary>Shows the main rewards that the player already has, each above the place where it was buried.</summary>
    async Task ShowOwnedRewards(IEventWithMainRewardProgress? progress)
    {
        _ownedRewards.Object.DestroyChildren();
        if (progress == null)
            return;
        ItemStack[] rewards = [.. progress.MainRewards.Select(item => item.reward)];
        for (int i = 0; i < rewards.Length; i++)
        {
            if (progress.IsAvailableReward(i) || rewards[i].stackType != StackType.FarmDecor)
                continue;
            float x = Width / 2 + (i - (rewards.Length - 1) / 2f) * (BuriedFindView.Width + Gap);
            await FrontView.AddTo(_ownedRewards, rewards[i].decorData.view.guid, x, 424, 190);
        }
    }
}
