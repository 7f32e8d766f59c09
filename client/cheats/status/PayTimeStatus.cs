using Corvane.Services;

namespace Cheats;

/// <summary>Shows whether the player has ever paid, and the times since the last payment and since each running offer's previous (or only) start.</summary>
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
