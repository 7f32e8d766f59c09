using System.Globalization;

namespace Corvane;

/// <summary>Converts stacks to text and back, for example <c>5 Currency Money</c> or <c>3 Item 0000002A</c>.</summary>
public sealed class ItemStackStringConverter : StringConverter<ItemStack>
{
    public override string To(ItemStack stack) => stack.ToControlString();

    /// <remarks>The text doesn't say whether a decoration is a duplicate, so the result never is one.</remarks>
    public override ItemStack From(string? text)
    {
        if (text![0] == '-')
            return ItemStack.None;
        string[] parts = text.Split(' ');
        var type = Enum.Parse<StackType>(parts[1]);
        int amount = int.Parse(parts[0], NumberStyles.Integer, CultureInfo.InvariantCulture);
        return type switch
        {
            StackType.Currency => ItemStack.Currency(Enum.Parse<CurrencyType>(parts[2]), amount),
            StackType.Experience or StackType.Population or StackType.Prosperity => new(type, amount),
            StackType.ExpeditionItem => new(type, amount, parts[2].ToItemId(), int.Parse(parts[3], NumberStyles.Integer, CultureInfo.InvariantCulture)),
            _ when ItemStackExtensions.IsAnyItem(type) || type is StackType.EventScore or StackType.SurpriseDecorSlot =>
                new(type, amount, parts[2].ToItemId()),
            _ => throw new NotSupportedException($"A stack of {type} can't be read from text"),
        };
    }
}
