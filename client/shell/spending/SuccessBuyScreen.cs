/*
 * Setup puts the grouped items into a grid, and OnActivate lets the rays behind them grow when the
 * screen is pushed.
 */
using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>Shows in a bright light what the player has just got. A click anywhere closes it.</summary>
public sealed class SuccessBuyScreen : UIScreen, IScreenSetup<IEnumerable<ItemStack>>, IPointerClick
{
    const int Columns = 5;

    readonly Image _glow = Icons.Image("fx-rays", 1300);
    /// <summary>
    /// A full row is 5 * 230 + 4 * 20 = 1230 units wide; a sixth stack starts the next row.
    /// </summary>
    readonly SimpleList _awardsList = new() { prefab = () => new ItemStackView(190, below: true), With = [new Grid { CellSize = new(230, 280), Gap = new(20), Columns = Columns, Align = new(.5f) }] };
    Tween? _tweener;

    public SuccessBuyScreen()
    {
        _glow.Color = Tone.Honey.Light.Fade(.55f);
        _awardsList.Rect.Anchor = Anchor.Fill;
        _awardsList.Rect.Margins = 60;
        With = [new TouchArea()];
        Children = [_glow, _awardsList];
    }

    /// <summary>The same things come together.</summary>
    public Task Setup(IEnumerable<ItemStack> data)
    {
        _awardsList.SetData(data.Group());
        return Task.CompletedTask;
    }

    public void OnPointerClick(PointerEvent e) => Close();

    protected internal override Task OnActivate(bool push)
    {
        if (push)
        {
            // A tween still running from an earlier push would go on changing the scale alongside
            // the new one.
            _tweener?.Kill();
            _glow.Object.Scale = new(.01f);
            // OutBack takes the rays slightly past their full size before they settle at 1.
            _tweener = _glow.Object.ScaleTo(1, .5f, Ease.OutBack).InRealTime();
        }
        return base.OnActivate(push);
    }
}
