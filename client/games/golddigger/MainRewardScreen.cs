using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows all main rewards of the digging event. The player chooses one and pays for it with keys.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>, IModalScreen
{
    const float Width = 1920;

    /// <summary>The distances from the top of the screen to the earth, and to the top of the grass that grows on it, in UI units.</summary>
    const float Ground = 452, GrassTop = Ground - 22;

    /// <summary>The background above the ground, from back to front. <c>Y</c> is the distance from the top of the screen to the foot of the model.</summary>
    static readonly (string Model, float X, float Y, float Height, string? Animation)[] Town =
    [
        ("oak1", 90, 250, 290, null), ("kettleCafe3", 740, 250, 330, null), ("oak2", 480, 262, 250, null), ("lilyHouse3", 1190, 250, 330, null),
        ("linden1", 965, 272, 210, null), ("bakery", 1610, 250, 330, null), ("linden2", 1400, 272, 210, null), ("oak3", 1850, 270, 260, null),
        ("ray", 520, 420, 170, "joy"), ("zazoza", 960, 420, 110, "idle"), ("lisa", 1400, 420, 170, "wave")
    ];

    /// <summary>Ray's words on the screen that hands over a main reward.</summary>
    public static readonly Lkey Yours = "It's yours, Mayor. The photograph is mine.";
    static readonly Lkey Header = "Ray's Finds";

    readonly Panel _sheet = new() { With = [new WindowFit(Width)], Rect = { Anchor = Anchor.Center, Size = new(Width, 1080) } };
    readonly Panel _keys = new(), _town = new();

    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards = new(() => new()) { container = CreateRow() };

    /// <summary>A place above each pit. The main rewards that the player already has stand there, on the grass.</summary>
    readonly Row _places = CreateRow();

    public MainRewardScreen()
    {
        // Ten rows with 24 cells each are enough for very wide and very high windows.
        string cells = string.Join('/', Enumerable.Repeat(new string('#', 24), 10));
        var earth = new PieceShape(PieceShape.Material.Earth, cells, Cell: 120) { Gap = 0, Radius = 4 };
        _sheet.Add(
            _places.In(Anchor.FillTop),
            _town.In(Anchor.Fill),
            earth.Drawn().In(Anchor.Top, new(0, Ground, 0, 0)),
            PieceShape.Turf(cells: 50, cell: 54).Drawn().In(Anchor.Top, new(0, GrassTop, 0, 0)),
            // The beams above the pits lie on the grass.
            _mainRewards.container.Sized(height: BuriedFindView.Height).In(Anchor.FillTop, new(0, GrassTop - BuriedFindView.Beam, 0, 0)),
            new TitleBoard("", 48, 340).Localized(Header).In(Anchor.TopLeft, new(32, 22, 0, 0)),
            _keys.Sized(190, 60).In(Anchor.TopRight, new(0, 32, 140, 0)),
            RoundButton.Close(Close).In(Anchor.TopRight, new(0, 26, 22, 0)));
        Children = [new ShapeImage { Shape = new MeadowShape() }.In(Anchor.Fill), _sheet];
        ShowTown().Forget();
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

    async Task ShowTown()
    {
        foreach (var (model, x, y, height, animation) in Town)
            await FrontView.AddTo(_town, model, x, y, height, animation);
    }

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
