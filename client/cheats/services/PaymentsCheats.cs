using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Buys products of the bank in a simulated store. The developer decides how the store answers.</summary>
public sealed class PaymentsCheats() : BaseCheatWidget("Payments")
{
    static readonly string[] Stores = ["Release", "Staging", "Dev"];

    /// <summary>The simulated store. It is replaced when the developer changes the provider.</summary>
    ScriptedStore _store = new();

    int _chosen = -1;

    static IAPManager Manager => IAPManager.Instance;

    protected override void OnDraw(DebugGui gui)
    {
        bool simulateError = IAPManager.SimulateError;
        if (gui.Toggle("Simulate Error", ref simulateError))
            IAPManager.SimulateError = simulateError;
        if (!Manager.IsInitialized)
            gui.Text("IAPManager not initialize");
        gui.Text($"IAPManager Provider: {Manager.Provider?.GetType().Name.Replace("IAPProvider", "")}");
        gui.Choice("", ref _chosen, Stores, columns: Stores.Length);
        if (gui.Button("Change") && _chosen >= 0)
            Manager.InitializeProvider(Create(_chosen));
        DrawStore(gui);
        gui.Text("Bank Packages");
        foreach (var package in BankData.Instance.Packages)
            if (gui.Button($"{package.name} {package.productId}"))
                Manager.BuyProductId(package.itemId, screen: null, package.BankType).Forget();
    }

    IIAPProvider Create(int store)
    {
        _store = new();
        return store switch
        {
            0 => new ReleaseIAPProvider(_store),
            1 => new StagingIAPProvider(_store),
            _ => new DevIAPProvider(),
        };
    }

    /// <summary>Draws the buttons with which the developer answers in place of the store.</summary>
    void DrawStore(DebugGui gui)
    {
        if (_store.Asked is { } asked)
            using (gui.BeginHorizontalWithLabel($"Pay {asked.PriceText}?"))
                if (gui.Button("Yes"))
                    _store.Report(_store.Pay());
                else if (gui.Button("Yes, but tell nobody"))
                    _store.Pay();
                else if (gui.Button("No"))
                    _store.Refuse();
        foreach (var open in _store.Unconfirmed.ToList())
            if (gui.Button($"Tell that {open.Id} is paid"))
                _store.Report(open);
    }
}
