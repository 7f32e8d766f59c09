using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Shows all main rewards of the digging event. The player chooses one and pays for it with keys.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>
{
    const float Ground = 452, Side = 120, Gap = 56;

    /// <summary>The maximum width of a house, tree or other model on the grass, in UI units.</summary>
    const float MostWidth = 400;

    /// <summary>The number of rows of earth at the bottom of the screen. They are enough for very high windows.</summary>
    const int Rows = 10;

    public static readonly Lkey Yours = "It's yours, Mayor. The photograph is mine.";
    static readonly Lkey Header = "Ray's Finds";

    readonly Panel _sheet = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, 1080) } };
    readonly Panel _keys = new(), _town = new(), _lifted = new();
    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards =
        new(() => new()) { container = new Panel { With = [new Row { Gap = Gap, Align = new(.5f, 0) }] } };

    public MainRewardScreen()
    {
        var soil = PieceShape.Of(PieceShape.Material.Earth, string.Join('/', Enumerable.Repeat(new string('#', 24), Rows)), Side) with { Gap = 0, Radius = 4 };
        _sheet.Add(
            _lifted.At(0, 0),
            _town.At(0, 0),
            new ShapeImage { Shape = soil }.At(-480, Ground, 24 * Side, Rows * Side),
            new ShapeImage { Shape = PieceShape.Turf(50, 54) }.At(-390, Ground - 22, 50 * 54, 54),
            _mainRewards.container.At(0, Ground - 66, 1920, 690),
            new TitleBoard("", 48, 340).Localized(Header).At(32, 22),
            _keys.At(1590, 32, 190, 60),
            RoundButton.Close(Close).At(1826, 26));
        Children = [new ShapeImage { Shape = new MeadowShape(), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _sheet];
        ShowTown().Forget();
    }

    public IEnumerable<BuriedFindView> MainRewards => _mainRewards.Elements;

    /// <summary>Does nothing, so that a click beside the rewards doesn't close the screen.</summary>
    public override void OutsideClick() { }

    public Task Setup(IEventWithMainRewardBehavior behavior)
    {
        _keys.Object.DestroyChildren();
        if (behavior.MainRewardProgress is { MainRewardCost: var cost })
            _keys.Add(new ResourceCount(cost, 190).At(0, 0));
        _mainRewards.SetData((behavior.MainRewardProgress?.MainRewards ?? []).Select((_, index) => new EventMainRewardView.Data(index, behavior, this)));
        return ShowLifted(behavior.MainRewardProgress);
    }

    protected override void Arrange() => _sheet.Object.Scale = new(FitWidth(1920));

    /// <summary>Adds the background above the ground: houses, trees and characters.</summary>
    async Task ShowTown()
    {
        foreach (var (model, x, y, height, movement) in ((string, float, float, float, string?)[])
            [
                ("oak1", 90, 250, 290, null), ("kettleCafe3", 740, 250, 330, null), ("oak2", 480, 262, 250, null), ("lilyHouse3", 1190, 250, 330, null),
                ("linden1", 965, 272, 210, null), ("bakery", 1610, 250, 330, null), ("linden2", 1400, 272, 210, null), ("oak3", 1850, 270, 260, null),
                ("ray", 520, 420, 170, "joy"), ("zazoza", 960, 420, 110, "idle"), ("lisa", 1400, 420, 170, "wave"),
            ])
            await AddModel(_town, model, x, y, height, movement);
    }

    /// <summary>Shows the main rewards that the player already has. They stand on the grass, each above the place where it was buried.</summary>
    async Task ShowLifted(IEventWithMainRewardProgress? prizes)
    {
        _lifted.Object.DestroyChildren();
        ItemStack[] finds = [.. (prizes?.MainRewards ?? []).Select(find => find.reward)];
        for (int i = 0; i < finds.Length; i++)
            if (!prizes!.IsAvailableReward(i) && finds[i].stackType == StackType.FarmDecor)
                await AddModel(_lifted, finds[i].decorData.view.guid, 960 + (i - (finds.Length - 1) / 2f) * (BuriedFindView.Width + Gap), 424, 190);
    }

    async Task AddModel(Panel container, string name, float x, float y, float height, string? movement = null)
    {
        var model = await App.Assets.BuildAsync(name);
        if (IsDestroyed)
        {
            model.Destroy();
            return;
        }
        if (movement != null && App.Assets.Get<Model>(name).Clip(movement) is { } clip)
            model.Add(new ClipPlayer()).Add(clip);
        var size = App.Assets.Get<Model>(name).Bounds.Size;
        container.Add(new FrontView(model, MathF.Min(height, MostWidth * size.Y / size.X)).At(x, y));
    }
}
