/*
 * Draws one cell of the award grid in RewardsChainScreen. The constructor places all the parts
 * once, and SetData then only recolours the card and switches the tick, lock and arrow on or off.
 * It sets each of them on every call, so nothing from earlier data remains. The screen chooses the
 * style and whether an arrow follows.
 */
namespace Corvane.Gui.Events;

/// <summary>The award of one stage in a <see cref="RewardsChainScreen"/>, with an arrow to the award of the next stage.</summary>
public sealed class ChainRewardItemView : UIComponent, IDataView<ChainRewardItemView.Data>
{
    /// <summary>
    /// The card takes 160 of the 196 units in width, which leaves 36 for the arrow of 34.
    /// </summary>
    public static readonly Vector2 Size = new(196, 190);

    readonly ShapeImage _card = new() { TakesPointers = false };
    readonly ItemStackView _award = new(120, below: true);
    readonly UIComponent _done = Badge.Check(24);
    readonly Glyph _lock = new("lock", 34) { Color = Tone.Off.Ink };
    readonly Glyph _nextArrow = new("next", 34) { Color = Palette.Crust };

    public ChainRewardItemView()
    {
        Rect.Size = Size;
        _card.Add(_award.On(Anchor.Center, y: 3), _done.On(Anchor.TopRight, 14, 18), _lock.On(Anchor.TopRight, 24, 26));
        Children = [_card.Sized(160, Size.Y).In(Anchor.Left), _nextArrow.On(Anchor.Right, 18)];
    }

    public enum ViewStyle
    {
        Active = 0,
        Done = 1,
        Lock = 2,
    }

    public void SetData(Data data)
    {
        _award.SetData(data.Award);
        // Lock shares the plain card with any undefined value.
        _card.Shape = new BlockShape(data.Style switch
        {
            ViewStyle.Active => Tone.Honey with { Face = Color.Hex(0xFFE28A) },
            ViewStyle.Done => Palette.Card with { Face = Color.Hex(0xEAF3CF) },
            _ => Palette.Card
        }, 26, 7);
        _done.Object.Active = data.Style == ViewStyle.Done;
        _lock.Object.Active = data.Style == ViewStyle.Lock;
        _nextArrow.Object.Active = data.HasNext;
    }

    public readonly record struct Data(ItemStack Award, ViewStyle Style, bool HasNext);
}
