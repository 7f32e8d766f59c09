using Corvane.Services;

namespace Cheats;

/// <summary>Shows whether and when the player has paid, and how long ago each running offer (or its previous run, if any) started.</summary>
public sealed class PayTimeStatus() : StatusDisplay("Pay time")
{
    protected override (string Text, bool IsGood) Read()
    {
        var payments = Payments.InstanceReadonly;
        bool isPaying = payments.ltv > 0;
        var lines = new List<string> { $"User is paying: {isPaying}", $"Duration from last pay: {payments.LastPaymentTime.TimePassed}" };
        foreach (var offer in Promotions.InstanceReadonly.progress.Keys.Where(promo => promo is not EventData))
            if (Promotions.InstanceReadonly.TryGetStartTime(offer, out var start))
                lines.Add($"Duration from offer {offer.name} start: {start.TimePassed}");
        return (string.Join('\n', lines), isPaying);
    }
}
