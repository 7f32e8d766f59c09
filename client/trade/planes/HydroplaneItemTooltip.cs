namespace Corvane.Gui.Trade;

/// <summary>Shows how likely it is that a flight brings an item, and how many of these items the player has.</summary>
public sealed class HydroplaneItemTooltip : TooltipBase
{
    static readonly Lkey FullProbability = "Always";
    static readonly Lkey AverageProbability = "Often";
    static readonly Lkey LowProbability = "Rarely";

    readonly Label _itemName = Lettering.Plain("", 32), _itemProbability = Lettering.Outlined("", 26);
    readonly Pill _back;
    readonly Amount _count = new("farmBarn", "", 28, Palette.Mocha);

    public HydroplaneItemTooltip()
    {
        _back = new(44, _itemProbability);
        Bubble.Add(new Panel { With = [new Column { Gap = 10, Align = new(.5f) }], Children = [_itemName, _back, _count] });
    }

    public enum Chance { Full = 0, Average = 1, Low = 2 }

    /// <summary>Converts a probability to one of three categories.</summary>
    /// <param name="weight">The probability in percent.</param>
    public static Chance GetChance(int weight) => weight >= 100 ? Chance.Full : weight >= 50 ? Chance.Average : Chance.Low;

    public void Show(UIRect target, HydroplaneIslandData.HydroplaneAward award)
    {
        _itemName.Localized(award.award.item?.caption);
        _count.Text = $"{Inventory.InstanceReadonly.Count(award.award):N0}";
        var (color, words) = GetChance(award.weight) switch
        {
            Chance.Full => (Tone.Leaf.Face, FullProbability),
            Chance.Average => (Tone.Honey.Face, AverageProbability),
            _ => (Tone.Berry.Face, LowProbability),
        };
        _back.Color = color;
        _itemProbability.Localized(words);
        Show(target, changeEvent: null);
    }
}
