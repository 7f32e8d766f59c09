/*
 * Shows an item as a card: the constructor lays out a placeholder icon and an empty name, SetData
 * fills both in, and SetSelected changes the card's outline.
 */
namespace Corvane.Gallery;

/// <summary>A card with the icon and the name of an item, for the gallery's sample lists.</summary>
sealed class GoodsCard : UIComponent, IDataView<ItemData>, ISelectableListElement
{
    /// <summary>
    /// Shared by the cards as their unselected shape. SetSelected makes a changed copy for the
    /// ring, so selecting one card leaves the others alone, and deselecting puts this shape back.
    /// </summary>
    static readonly BlockShape Card = new(Palette.Card, 24, 7);

    readonly ShapeImage _card = new() { Shape = Card };
    readonly Image _icon = Icons.Image("question", 124);
    readonly Label _name = Lettering.Plain("", 24);

    public GoodsCard(float width = 200)
    {
        _icon.Rect.Position = new(0, 26);
        _name.MinFontSize = 18;
        _name.Wraps = true;
        _name.LineSpacing = 1.1f;
        _name.Rect.Anchor = Anchor.FillBottom;
        _name.Rect.Size = new(-20, 60);
        _name.Rect.Position = new(0, 14);
        Rect.Size = new(width, 220);
        With = [_card];
        Children = [_icon, _name];
    }

    public void SetData(ItemData data)
    {
        _icon.Sprite = data.icon.GetSprite();
        _name.Text = data.caption.ToString();
    }

    public void SetSelected(bool selected) => _card.Shape = selected ? Card with { Ring = Tone.Leaf.Face } : Card;
}
