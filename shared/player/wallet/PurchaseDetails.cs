using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>Creates the details that analytics get about purchases of energy and lives for timed events, as JSON.</summary>
static class PurchaseDetails
{
    /// <summary>Describes a purchase of expedition energy in the shop, as JSON for analytics.</summary>
    public static string ExpeditionShop() =>
        Expedition(Promotions.InstanceReadonly.progress.Values.OfType<IExpeditionEventProgress>().FirstOrDefault(), "shop");

    /// <summary>Describes a purchase of expedition energy on the map of an expedition, as JSON for analytics.</summary>
    public static string ExpeditionTooltip(ExpeditionData? expedition) =>
        Expedition(Promotions.InstanceReadonly.GetExpeditionEventProgress(expedition), "tooltip");

    /// <summary>Describes a purchase of lives for an event, as JSON for analytics. Null if no running event uses them, or if it has no analytics id.</summary>
    public static string? EventLives(ItemStack lives)
    {
        foreach (var (promo, progress) in Promotions.InstanceReadonly.progress)
            if (promo is IEventWithCost cost && cost.EventCurrencyCost == lives)
                return progress is IMiniEventGuidProgress { AnalyticsGuid: var guid }
                    ? JsonSerializer.Serialize(new { minievent_guid = guid })
                    : null;
        return null;
    }

    static string Expedition(IExpeditionEventProgress? progress, string window) =>
        JsonSerializer.Serialize(new { expedition_guid = progress?.AnalyticsGuid, window_type = window });
}
