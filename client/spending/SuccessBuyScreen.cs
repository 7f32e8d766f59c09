namespace Corvane.Gui.Spending;

/// <summary>Shows items that the player has just bought or received. A click anywhere closes the screen.</summary>
public sealed class SuccessBuyScreen : UIScreen, IRewardScreen, IScreenSetup<IEnumerable<ItemStack>>, IPointerClick
{
    const int Columns = 5;
    const float Cell = 220, Gap = 20, Padding = 44;

    readonly Image _glow = Icons.Image("fx-rays", 1300);
    readonly SimpleList _awardsList = new()
    {
        prefab = () => new ItemStackView(160, below: true),
        With =
        [
            new ShapeImage { Shape = new BlockShape(Palette.Card, 36, 8), TakesPointers = false },
            new Grid { CellSize = new(Cell), Gap = new(Gap), Columns = Columns, Align = new(.5f) }
        ]
    };
    Tween? _tweener;

    public SuccessBuyScreen()
    {
        _glow.Color = Tone.Honey.Light.Fade(.55f);
        With = [new TouchArea()];
        Children = [_glow, _awardsList];
    }

    /// <summary>Sets the items to show. Equal ones are combined.</summary>
    public Task Setup(IEnumerable<ItemStack> data)
    {
        _awardsList.SetData(data.Group());
        int count = _awardsList.itemsCount;
        _awardsList.Rect.Size = new Vector2(Math.Min(count, Columns), (count + Columns - 1) / Columns) * (Cell + Gap) + new Vector2(2 * Padding - Gap);
        return Task.CompletedTask;
    }

    public void OnPointerClick(PointerEvent e) => Close();

    protected internal override Task OnActivate(bool push)
    {
        if (push)
        {
            _tweener?.Kill();
            _glow.Object.Scale = new(.01f);
            _tweener = _glow.Object.ScaleTo(1, .5f, Ease.OutBack).InRealTime();
        }
        return base.OnActivate(push);
    }
}
