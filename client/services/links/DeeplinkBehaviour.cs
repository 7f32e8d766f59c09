using Corvane.Gui;
using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Something that a link can ask for. Links know it by the name of its class.</summary>
public abstract class DeeplinkBehaviour : IAutoScreenJob
{
    public virtual int Priority => 0;

    public string JobName => GetType().Name;

    /// <summary>What the link says about it.</summary>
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

    /// <summary>Reads the text.</summary>
    /// <returns>False when it makes no sense. It is processed all the same.</returns>
    protected virtual bool TryInit() => true;

    /// <summary>Ends when the player is done with it.</summary>
    protected abstract Task TryProcess();

    protected static Task ShowUnavailablePopUp() => MessageBoxPopup.ShowOk(GlobalKeys.AppStorePromoUnavailable[GlobalKeys.DeeplinkType.Desc]!);
}
