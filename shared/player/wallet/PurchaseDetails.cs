using System.Text.Json;
using Corvane.Modules;

namespace Corvane;

/// <summary>What analytics want to know of purchases for an event, as JSON.</summary>
static class PurchaseDetails
{
    /// <summary>Energy bought in the shop, for whatever expedition runs.</summary>
    public static string ExpeditionShop() =>
        Expedition(Promotions.InstanceReadonly.progress.Values.OfType<IExpeditionEventProgress>().FirstOrDefault(), "shop");

    /// <summary>Energy bought from the counter on an expedition's map.</summary>
    public static string ExpeditionTooltip(ExpeditionData? expedition) =>
        Expedition(Promotions.InstanceReadonly.GetExpeditionEventProgress(expedition), "tooltip");

    /// <summary>Lives of an event; null when no running event that uses them is told apart.</summary>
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
