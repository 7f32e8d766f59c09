/*
 * Each button opens a native box with one, two or three answers and passes a callback that writes
 * the resulting button code to the log, so a developer can see which code each answer gives.
 */
namespace Cheats.Widgets;

/// <summary>Shows each kind of message box.</summary>
public sealed class MobileNativeCheats() : BaseCheatWidget(weight: 16)
{
    protected override void OnDraw(DebugGui gui)
    {
        gui.Text("Native windows:");
        // The row stays open until the method returns, so all three buttons share it.
        using var row = gui.Row();
        if (CheatButton(gui, "Show Alert"))
            MobileNative.Alert("Cheats Alert", "Cheats Alert message.", "OK Button", code => Log.Warning($"[Alert] Button Code: {code}"));
        if (CheatButton(gui, "Show Confirm"))
            MobileNative.Confirm("Cheats Confirm", "Cheats Confirm message.", "Yes Button", "No Button", code => Log.Warning($"[Confirm] Button code {code}"));
        if (CheatButton(gui, "Show Dialog"))
            MobileNative.Dialog("Cheats Dialog", "Cheats Dialog message", "Accept Button", "Neutral Button", "Decline Button",
                code => Log.Warning($"[Dialog] Button code: {code}"));
    }
}
