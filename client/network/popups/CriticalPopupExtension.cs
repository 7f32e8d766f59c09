/*
 * Gets the persistent instance of each critical popup and shows it; the returned task ends when
 * that popup is hidden, so awaiting one that is never hidden never returns.
 */
namespace Corvane.Gui.Network;

public static class CriticalPopupExtension
{
    public static Task<bool> ShowInfoCriticalPopup(this ScreenController screens, LString header, LString text, LString? buttonText)
    {
        var popup = ScreenController.Persistent<InfoCriticalPopup>();
        popup.Setup(header, text, buttonText);
        return popup.Show();
    }

    public static Task<bool> ShowForceUpdatePopup(this ScreenController screens) => ScreenController.Persistent<ForceUpdatePopup>().Show();

    public static Task<bool> ShowConcurrentConnectionPopup(this ScreenController screens) => ScreenController.Persistent<ConcurrentConnectionPopup>().Show();
}
