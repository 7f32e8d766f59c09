/*
 * Tests how mistakes in game records are found and reported. Most tests pass a single faulty
 * record to the validation and read the one report that comes back. The last test fills a context
 * with usages of an item by hand and counts the errors after each step.
 */
namespace Corvane.Tests;

public class ValidationTests
{
    /// <summary>
    /// Stands for a record whose own check crashes instead of adding an error to the result.
    /// </summary>
    sealed class BrokenCheck : GameItem
    {
        public override void Validate(Validation.Context context, Validation.Result result) => throw new InvalidDataException("broken check");
    }

    [Fact]
    public void ValidationThatThrowsIsReportedAsAnError()
    {
        // Check catches the exception and turns it into a report with errors, so one broken record
        // doesn't stop the run.
        var report = Assert.Single(Validation.Check([new BrokenCheck()], Validation.Flags.DefaultError));
        Assert.True(report.HasErrors);
        // With throwOnError, the original exception reaches the caller with its type unchanged.
        Assert.Throws<InvalidDataException>(() => Validation.Validate([new BrokenCheck()], Validation.Flags.DefaultError, throwOnError: true));
    }

    public static TheoryData<GameItem, string> Mistakes => new()
    {
        { new PerkData(), "Не указан тип перка" },
        { new EventCurrencyShopData { exchange = { offers = [new() { amount = 5, cost = [ItemStack.Money(8)] }] } }, "Набор из 5 шт. должен стоить алмазы" },
    };

    [Theory, MemberData(nameof(Mistakes))]
    public void ValidationReportNamesTheMistake(GameItem record, string mistake) =>
        Assert.Contains(mistake, Assert.Single(Validation.Check([record], Validation.Flags.DefaultError)).Text);

    [Fact]
    public void RequiredItemMustBeObtainableAtThatLevel()
    {
        ItemData gem = new() { itemId = (ItemId)1, name = "gem", icon = new() { guid = "gem" } };
        DecorData early = new() { itemId = (ItemId)2 }, late = new() { itemId = (ItemId)3 };
        var context = new Validation.Context();
        // The context now knows that the item is required at level 3, but not where it can be
        // obtained.
        context.AddUsage(ItemStack.Item(gem, 1), early, level: 3, required: true);

        Assert.Equal(1, Check());
        // A source at level 9 comes too late for the requirement at level 3, so the error stays.
        // The source at level 3 below removes it.
        context.AddUsage(ItemStack.Item(gem, 1), late, level: 9, required: false);
        Assert.Equal(1, Check());
        context.AddUsage(ItemStack.Item(gem, 1), late, level: 3, required: false);
        Assert.Equal(0, Check());

        // Uses a new result for each call, so errors don't add up between steps, while the context
        // keeps its usages.
        int Check()
        {
            var result = new Validation.Result(Validation.Flags.DefaultError);
            Validation.ValidateUsage(gem, context, result);
            return result.errors;
        }
    }
}
