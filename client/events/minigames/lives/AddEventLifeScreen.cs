using Corvane.Events;
using Corvane.Services;

namespace Corvane.Gui.Events;

/// <summary>Sells the lives of an event.</summary>
public sealed class AddEventLifeScreen : UIScreen<PurchaseResult?>, IScreenSetup<AddEventLifeScreen.Data>
{
    public Task Setup(Data data) => Task.CompletedTask;

    public sealed record Data(IEventWithCostBehaviour Promo);
}
