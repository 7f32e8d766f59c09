using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Buys products of the bank in a simulated store. The developer decides how the store answers.</summary>
public sealed class PaymentsCheats() : BaseCheatWidget("Payments")
{
    /// <summary>The providers to choose from. "Release" asks for a payment, which is simulated; the others give each product immediately.</summary>
    static readonly (string Name, Func<ScriptedStore, IIAPProvider> Create)[] Providers =
    [
        ("Release", store => new ReleaseIAPProvider(store)),
        ("Staging", store => new StagingIAPProvider(store)),
        ("Dev", _ => new DevIAPProvider()),
    ];

    /// <summary>The simulated store. It is replaced when the developer changes the provider, and isn't used before that.</summary>
    ScriptedStore _store = new();

    /// <summary>The index of the chosen provider, or -1 before the first choice.</summary>
    int _chosen = -1;

    static IAPManager Manager => IAPManager.Instance;

    protected override void OnDraw(DebugGui gui)
    {
        gui.Toggle("Simulate Error", IAPManager.SimulateError, isOn => IAPManager.SimulateError = isOn);
        DrawProviders(gui);
        if (_store.Asked is { } product)
            AskForPayment(gui, product);
        foreach (var payment in _store.Unconfirmed.ToList())
            if (gui.Button($"Tell that {payment.Id} is paid"))
                _store.Report(payment);
        gui.Text("Bank Packages");
        foreach (var package in BankData.Instance.Packages)
            if (gui.Button($"{package.name} {package.productId}"))
                Manager.BuyProductId(package.itemId, screen: null, package.BankType).Forget();
    }

    void DrawProviders(DebugGui gui)
    {
        if (!Manager.IsInitialized)
            gui.Text("IAPManager not initialize");
        gui.Text($"IAPManager Provider: {Manager.Provider?.GetType().Name.Replace("IAPProvider", "")}");
        gui.Choice("", ref _chosen, [.. Providers.Select(provider => provider.Name)], columns: Providers.Length);
        if (!gui.Button("Change") || _chosen < 0)
            return;
        _store = new();
        Manager.InitializeProvider(Providers[_chosen].Create(_store));
    }

    /// <summary>Shows buttons to pay for a product or refuse it. A payment can also be kept from the game until another button reports it.</summary>
    void AskForPayment(DebugGui gui, StoreProduct product)
    {
        using var row = gui.BeginHorizontalWithLabel($"Pay {product.PriceText}?");
        if (gui.Button("Yes"))
            _store.Report(_store.Pay());
        else if (gui.Button("Yes, but tell nobody"))
            _store.Pay();
        else if (gui.Button("No"))
            _store.Refuse();
    }
}
