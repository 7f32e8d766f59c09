/*
 * Compares the records of events with the schedule, the obtainable goods and a few required
 * settings, and collects violations in the given Design. A kind of event without records passes,
 * but exactly one ScheduleData must exist, because One uses Single.
 */
namespace Corvane.Bake.Records.Rules;

/// <summary>Checks the records of events, for example that the town week has an article for each day.</summary>
static class EventRules
{
    public static void Check(Design design)
    {
        var schedule = design.One<ScheduleData>();
        // With 7 entries in dayData, the scheduled duration must equal 7 times ArticleDuration.
        // The error is attached to the schedule, and a week that it doesn't mention passes.
        foreach (var week in design.All<CoreEventPromoData>())
            foreach (var record in schedule.global.Value.records.Where(record => record.eventId == week.itemId))
                design.Expect(record.duration == CoreEventPromoData.ArticleDuration * week.dayData.Length, schedule,
                    $"record {(int)record.id} should last as many days as {week.name} has articles: {week.dayData.Length}");
        foreach (var dig in design.All<GoldDiggerEventData>())
            design.Expect(dig.eventShop.items.All(offer => design.Goods.AreObtainable(offer.cost, dig.level)), dig,
                $"its shop takes goods that aren't available at level {dig.level}");
        foreach (var journey in design.All<ExpeditionEventData>())
            design.Expect(!journey.awardData.useChain, journey, "awardData.useChain must be false for expeditions");
        foreach (var cells in design.All<RunnerCellsDataConfig>())
            foreach (var cell in cells.elements)
                design.Expect(!cell.prefab.IsNull(), cells, $"cell {(int)cell.fileId} has no prefab");
    }
}
