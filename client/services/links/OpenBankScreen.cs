using Corvane.Gui;
using Corvane.Gui.Spending;

namespace Corvane.Services;

/// <summary>Opens the bank. The data of the link tells whether it sells diamonds or coins.</summary>
[DeeplinkDescription("Open bank screen on start session", nameof(BankType.Cash), nameof(BankType.Money))]
public sealed class OpenBankScreen : DeeplinkBehaviour
{
    BankType? _bankType;

    protected override bool TryInit()
    {
        _bankType = Enum.TryParse(deepLinkText, out BankType bank) && bank is BankType.Cash or BankType.Money ? bank : null;
        return _bankType != null;
    }

    protected override Task TryProcess() => _bankType is { } bank ? ScreenController.Screen<BankScreen>().Show(bank).WaitForClose() : Task.CompletedTask;
}
