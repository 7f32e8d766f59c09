using Corvane.Events;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The great finds of a dig. Keys lift out the one that the player chooses.</summary>
public sealed class MainRewardScreen : UIScreen, IScreenSetup<IEventWithMainRewardBehavior>
{
    const float Ground = 452, Side = 120;

    /// <summary>Of earth: enough for high windows.</summary>
    const int Rows = 10;

    static readonly Lkey Header = "Ray's Finds";

    readonly Panel _sheet = new() { Rect = { Anchor = Anchor.Center, Size = new(1920, 1080) } };
    readonly Panel _keys = new();
    readonly SimpleList<BuriedFindView, EventMainRewardView.Data> _mainRewards =
        new(() => new()) { container = new Panel { With = [new Row { Gap = 56, Align = new(.5f, 0) }] } };

    public MainRewardScreen()
    {
        var soil = PieceShape.Of(PieceShape.Material.Earth, string.Join('/', Enumerable.Repeat(new string('#', 24), Rows)), Side) with { Gap = 0, Radius = 4 };
        var grass = PieceShape.Of(PieceShape.Material.Grass, new string('#', 50), 54);
        var turf = grass with { Tone = grass.Tone with { Lip = Color.Hex(0x6E9E35) }, Lip = 12, Gap = 0, Radius = 10 };
        _sheet.Add(
            new ShapeImage { Shape = soil }.At(-480, Ground, 24 * Side, Rows * Side), new ShapeImage { Shape = turf }.At(-390, Ground - 22, 50 * 54, 54),
            _mainRewards.container.At(0, Ground - 66, 1920, 690),
            new TitleBoard("", 48, 340).Localized(Header).At(32, 22), _keys.At(1590, 32, 190, 60), RoundButton.Close(Close).At(1826, 26));
        Children = [new ShapeImage { Shape = new MeadowShape(), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _sheet];
    }

    public IEnumerable<BuriedFindView> MainRewards => _mainRewards.Elements;

    /// <summary>Only the cross closes it.</summary>
    public override void OutsideClick() { }

    public Task Setup(IEventWithMainRewardBehavior behavior)
    {
        _keys.Object.DestroyChildren();
        if (behavior.MainRewardProgress is { MainRewardCost: var cost })
            _keys.Add(new ResourceCount(cost, 190).At(0, 0));
        _mainRewards.SetData((behavior.MainRewardProgress?.MainRewards ?? []).Select((_, index) => new EventMainRewardView.Data(index, behavior, this)));
        return Task.CompletedTask;
    }

    protected override void Arrange() => _sheet.Object.Scale = new(FitWidth(1920));
}
