/*
 * Fills two labels from a chest on each call of Show, then passes the target on to the base class.
 * The labels are created once and reused, so each call sets both texts and the colour again.
 */
namespace Corvane.Gui.Trade;

/// <summary>Shows the highest rarity that a chest can contain, and whether it can contain a decoration that the player doesn't have.</summary>
public sealed class BureauItemTooltip : TooltipBase
{
    static readonly LkeyCollection<CitySurpriseDecorSlotData.Rarity> Header = new()
    {
        { CitySurpriseDecorSlotData.Rarity.Common, "Has a common decoration" },
        { CitySurpriseDecorSlotData.Rarity.Rare, "Can hold a rare decoration" },
        { CitySurpriseDecorSlotData.Rarity.Unique, "Can hold a unique decoration" },
        { CitySurpriseDecorSlotData.Rarity.Gorgeous, "Can hold a gorgeous decoration" },
    };
    static readonly Lkey ContainsNotBuiltDecors = "Some of them are new to you";
    static readonly Lkey AllDecorsCollected = "You have all of them";

    readonly Label _header = Lettering.Plain("", 30), _duplicates = Lettering.Plain("", 26);

    public BureauItemTooltip() => Bubble.Add(_header, _duplicates);

    public void Show(UIRect target, SurpriseDecorChest chest)
    {
        bool hasNew = chest.ContainsNotBuiltDecors;
        // Max compares the enum values, so a chest with Common (0) and Rare (1) gets the text for
        // Rare. The chest needs at least one key, and Header an entry for the highest.
        _header.Localized(Header[chest.RarityKeys.Max()]);
        _duplicates.Localized(hasNew ? ContainsNotBuiltDecors : AllDecorsCollected);
        _duplicates.Color = hasNew ? Tone.Leaf.Ink : Tone.Berry.Lip;
        base.Show(target, null);
    }
}
