using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>A label with the rarity of a decoration. Hidden if the rarity is <see cref="CitySurpriseDecorSlotData.Rarity.Common"/>.</summary>
public sealed class SurpriseDecorRarityLabel : UIComponent
{
    const float Height = 44;

    static readonly Lkey RareDecor = "Rare decoration", UniqueDecor = "Unique decoration", GorgeousDecor = "Gorgeous decoration";

    /// <summary>The colours of the rarity "gorgeous". They aren't violet, because that stands for diamonds.</summary>
    static readonly Tone Gorgeous = new(Color.Hex(0xD857C4), Color.Hex(0xF08BE0), Color.Hex(0xA93A98), Color.Hex(0x7D2470));

    readonly ShapeImage _back = new() { TakesPointers = false };
    readonly Glyph _star = new("star", 26);
    readonly Label _text = Lettering.Plain("", 25, Palette.White);

    public SurpriseDecorRarityLabel()
    {
        With = [_back, new Row { Gap = 6, Align = new(.5f), Padding = new(17, 0), FitsWidth = true }];
        Rect.Size = new(Height);
        Children = [_star, _text];
    }

    public void UpdateView(CitySurpriseDecorSlotData.Rarity rarity)
    {
        (Tone Tone, Lkey Text)? look = rarity switch
        {
            CitySurpriseDecorSlotData.Rarity.Rare => (Tone.Sky, RareDecor),
            CitySurpriseDecorSlotData.Rarity.Unique => (Tone.Honey, UniqueDecor),
            CitySurpriseDecorSlotData.Rarity.Gorgeous => (Gorgeous, GorgeousDecor),
            _ => null,
        };
        Object.Active = look != null;
        if (look is not { } shown)
            return;
        _back.Shape = new PlateShape(shown.Tone.Face, Height / 2) { HasShadow = true };
        _star.On(shown.Tone);
        _text.WithOutline(shown.Tone.Ink).Localized(shown.Text);
    }

    /// <summary>Shows the rarity of a decoration from a chest. Hidden for other entities, and for decorations that every town has from the start.</summary>
    public void Setup(EntityBehaviour entity) =>
        UpdateView(entity is SurpriseDecorBehaviour decor && decor.profileSlot.level > decor.sceneSlot.initialLevel
            ? decor.slotData.rarity
            : CitySurpriseDecorSlotData.Rarity.Common);
}
