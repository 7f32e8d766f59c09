using Corvane.Gui.Events;

namespace Corvane.Client.Tests;

public sealed class SeasonTaskCardTests : IDisposable
{
    /// <summary>The smallest font size that is easy to read on a card, in UI units. Text that doesn't fit at all gets an even smaller one.</summary>
    const float SmallestFont = 22;

    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>Only one product counts for a daily task. Its name must be readable on the card, whichever product and language it is.</summary>
    [Fact]
    public void CardOfADailyTaskNamesTheItem()
    {
        var card = _stage.Show(new SeasonPassQuestView());
        var text = card.Object.AllBelow<Label>().ToArray().Single(label => label.Wraps);
        foreach (var locale in GlobalConfigs.Instance.locales)
        {
            Locale.SetLocale(locale);
            foreach (var task in GameData.All<SeasonPassDailyQuestData>())
                foreach (var item in task.elements[0] is CollectRecipeStep step ? GetProducts(step.itemSource) : [])
                {
                    var quest = new QuestProgress();
                    quest.Init(task);
                    quest.SetTargets(_ => new QuestProgress.ItemQuestStepData { value = 5, anyItem = [item] });
                    card.SetData(new(task, quest, new()));
                    _stage.App.Frames();
                    Assert.Equal($"{task.caption}: {item.caption}", text.Text);
                    Assert.True(text.FittedFontSize >= SmallestFont, $"'{text.Text}' is too long for the card: its font size is {text.FittedFontSize}.");
                }
        }
    }

    static IEnumerable<ItemData> GetProducts(ItemSource source) =>
        from building in GameData.All<ProductionBuildingData>()
        where building.recipes?.ItemSource == source
        from recipe in building.recipes!.elements
        from reward in recipe.rewards
        where reward.item is not null
        select reward.item;
}
