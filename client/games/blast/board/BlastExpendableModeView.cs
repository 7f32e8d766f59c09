namespace Corvane.Gui.Games;

/// <summary>A bar above the puzzle board that describes the selected item until the player clicks the cell to use it on.</summary>
public sealed class BlastExpendableModeView : UIComponent
{
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _caption = Lettering.Plain("", 34).Aligned(0), _description = Lettering.Sentence("", 27).Aligned(0).Shrinking(24);

    public BlastExpendableModeView(Action cancel)
    {
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 34, 8) }];
        Rect.Size = new(980, 116);
        Object.Active = false;
        this.Add(
            _icon.Around(66, 54, 104, 104),
            _caption.At(140, 10, 740, 40),
            _description.At(140, 48, 740, 58),
            RoundButton.Close(cancel).Around(926, 54));
    }

    /// <summary>The selected item, or null if no item is selected.</summary>
    public BlastExpendableItemData? Expendable { get; private set; }

    public void Show(BlastExpendableItemData expendable)
    {
        Expendable = expendable;
        _icon.Show(expendable.icon.GetSprite());
        _caption.Localized(expendable.caption);
        _description.Localized(expendable.tooltipKey);
        Object.Active = true;
    }

    public void Hide()
    {
        Expendable = null;
        Object.Active = false;
    }
}
