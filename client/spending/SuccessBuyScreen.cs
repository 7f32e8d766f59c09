/*
 * Lays items out as tiles on a card in front of a glow: Setup fills the list and fits the grid's
 * columns to it, while OnActivate only animates the glow.
 */
namespace Corvane.Gui.Spending;

/// <summary>Shows items that the player has just bought or received. A click anywhere closes the screen.</summary>
public sealed class SuccessBuyScreen : UIScreen, IRewardScreen, IScreenSetup<IEnumerable<ItemStack>>, IPointerClick
{
    const int MostColumns = 5;

    readonly Image _glow = Icons.Image("fx-rays", 1300);
    readonly Grid _grid = new() { CellSize = new(220), Gap = new(20), Padding = 44, Align = new(.5f), FitsWidth = true, FitsHeight = true };
    readonly SimpleList _awardsList = new() { prefab = () => new ItemStackView(160, below: true) };
    Tween? _tweener;

    public SuccessBuyScreen()
    {
        _glow.Color = Tone.Honey.Light.Fade(.55f);
        _awardsList.Object.Add(new BlockShape(Palette.Card, 36, 8).Drawn());
        _awardsList.Object.Add(_grid);
        With = [new TouchArea()];
        Children = [_glow, _awardsList];
    }

    /// <summary>Sets the items to show. Equal ones are combined.</summary>
    public Task Setup(IEnumerable<ItemStack> data)
    {
        _awardsList.SetData(data.Group());
        // Has to follow SetData, because the count is that of the combined items: three different
        // items give 3 columns, eight give 5 columns and a second row.
        _grid.Columns = Math.Min(_awardsList.itemsCount, MostColumns);
        return Task.CompletedTask;
    }

    public void OnPointerClick(PointerEvent e) => Close();

    protected internal override Task OnActivate(bool push)
    {
        if (push)
        {
            // A tween left from an earlier activation would otherwise keep changing the same scale
            // as the new one. Without a push, the glow stays as it is.
            _tweener?.Kill();
            _glow.Object.Scale = new(.01f);
            _tweener = _glow.Object.ScaleTo(1, .5f, Ease.OutBack).InRealTime();
        }
        return base.OnActivate(push);
    }
}
