using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Sets how much real money the player has spent so far. Most special offers are only for players who have paid before.</summary>
sealed class SetSpentMoney : Module<Payments>.Request
{
    /// <summary>The amount in US dollars.</summary>
    public float ltv;

    protected override void Process(Payments payments) => payments.ltv = ltv;
}
