using Corvane.Gui;
using Corvane.Gui.Events;

namespace Corvane.Events;

// Opens the promotion's screen, and knows whether the promotion should be shown. Promotions with DryRun never are: they run only to measure how many
// players would get them. So every member that leads to a screen or an icon must check DryRun.
public partial class PromoBehaviour
{
    /// <summary>Whether there is something new that the player hasn't seen yet, for example because the promotion has just started.</summary>
    bool _needToShow;

    /// <summary>The task that loads the assets of the promotion's page. Null before the first request.</summary>
    Task<AssetCollectionCache>? _assets;

    /// <summary>Whether the promotion should open automatically now, because there is something new or, for some offers, once a day.</summary>
    public virtual bool NeedToShow => !data.DryRun && Progress is { } progress && (_needToShow || progress.NeedToShow);

    /// <summary>Whether the promotion is running and has something to show.</summary>
    public bool IsVisible => !data.DryRun && IsActivePromo && Progress is { Hidden: false };

    /// <summary>Whether the main screen should show the event's icon. Not used for offers or the town week.</summary>
    public virtual bool ShowHUDButton => !data.DryRun && IsActiveTimeRange;

    /// <summary>Whether there was something new when <see cref="ShowScreen"/> was last called. Subclasses can then introduce it with a scenario.</summary>
    protected bool IsFirstShow { get; private set; }

    /// <summary>Opens the promotion's screen.</summary>
    /// <param name="autoshow">True if the screen opens automatically, not because of a click.</param>
    /// <returns>The screen, or null if there is nothing to show.</returns>
    public virtual Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        if (data.DryRun)
            return Task.FromResult<UIScreen?>(null);
        // Tells the server that the player has seen the promotion, so that Progress.NeedToShow becomes false.
        if (Progress is { NeedToShow: true })
            new Promotions.ShowPromo { data = data }.Run();
        IsFirstShow = _needToShow;
        _needToShow = false;
        return ShowScreenInternal(autoshow);
    }

    /// <summary>Called before an offer may open automatically. Replaces outdated content, and allows the offer to open automatically again then.</summary>
    public void Refresh()
    {
        if (Progress is not { NeedRefresh: true })
            return;
        ShowAgain();
        new Promotions.RefreshPromo { data = data }.Run();
    }

    /// <summary>Called when the player sees the promotion's page, either because it has opened or after turning to it from another page.</summary>
    public void OnPromoWindowShow(bool autoshow)
    {
        if (data.DryRun)
            return;
        HideDotTip();
        _needToShow = false;
        ReportView(autoshow);
    }

    /// <summary>Loads all assets of the promotion's page. Later calls return the same task, unless the loading has failed.</summary>
    public Task<AssetCollectionCache> PreloadPromoAssets() =>
        _assets = _assets is null or { IsFaulted: true } ? AssetCollectionCache.Load(data.EnumerateAllAssets()) : _assets;

    /// <summary>Allows the promotion to open automatically once more. Called when it has started, or when there is something new.</summary>
    protected void ShowAgain() => _needToShow = true;

    /// <summary>Opens the screen for <see cref="ShowScreen"/>, which has already updated <see cref="IsFirstShow"/>. Subclasses open other screens.</summary>
    /// <returns>The screen, or null if the promotion has no page.</returns>
    protected virtual async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.otherSettings.promoLayout.IsNull()
            ? null
            : await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = this, autoshow = autoshow });
}
