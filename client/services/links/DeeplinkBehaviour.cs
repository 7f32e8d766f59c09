using Corvane.Gui;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>The base class of actions that a link can start, such as opening a screen. The link contains the name of the class.</summary>
public abstract class DeeplinkBehaviour : IAutoScreenJob
{
    public virtual int Priority => 0;

    public string JobName => GetType().Name;

    /// <summary>The action's data from the link, such as <c>Cash</c> in <c>OpenBankScreen=Cash</c>.</summary>
    protected string deepLinkText { get; private set; } = "";

    public void Init(string deepLinkData)
    {
        deepLinkText = deepLinkData;
        if (TryInit())
            Log.Info($"DeepLink log: {JobName} {deepLinkData}");
        else
            Log.Error($"DeepLink error: {JobName} wrong data {deepLinkData}");
    }

    public virtual bool CanProcess() => true;

    public virtual Task Process() => TryProcess();

    /// <summary>Reads the data from the link.</summary>
    /// <returns>False if the data is invalid. This is only logged: the action runs nevertheless.</returns>
    protected virtual bool TryInit() => true;

    /// <summary>Runs the action of the link, such as opening a screen.</summary>
    /// <returns>A task that completes when the player has seen everything that the action shows.</returns>
    protected abstract Task TryProcess();

    protected static Task ShowUnavailablePopUp() => MessageBoxPopup.ShowOk(GlobalKeys.AppStorePromoUnavailable[GlobalKeys.DeeplinkType.Desc]!);
}
