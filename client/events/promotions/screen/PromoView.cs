using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The page of one promotion. The promotion's record names the layout, whose blocks show the promotion's data.</summary>
public sealed class PromoView : UIComponent, IDataView<PromoView.Data>, ISwipeView, IPromoShop
{
    /// <summary>The scale of the pages beside the open one.</summary>
    const float ScaleFactor = .9f;

    readonly CanvasGroup _group = new();
    readonly NewestLoad _layouts = new();
    IPromoRenderer[] _renderers = [];
    AssetReferenceGameObject? _configLayout;

    public PromoView() => With = [_group];

    /// <summary>The data with which a promotion's page opens.</summary>
    public class Data
    {
        public PromoBehaviour? promo { get; init; }

        /// <summary>Whether the page opens automatically, not because of a click.</summary>
        public bool autoshow { get; init; }

        /// <summary>The promotion's layout and pictures, or null before <see cref="Preload"/>.</summary>
        public AssetCollectionCache? assets { get; private set; }

        public virtual async Task Preload()
        {
            if (promo != null)
                assets ??= await promo.PreloadPromoAssets();
        }
    }

    public Data? promoData { get; private set; }

    public void SetData(Data data)
    {
        promoData = data;
        var layout = data.promo!.Data.otherSettings.promoLayout;
        if (layout == _configLayout)
        {
            Setup();
            return;
        }
        _configLayout = layout;
        _renderers = [];
        Object.DestroyChildren();
        _layouts.Show(this, data.assets!.Instantiate(layout, Object), _ =>
        {
            _renderers = [.. Object.AllBelow<IPromoRenderer>(inactive: true)];
            Setup();
        }, unwanted => unwanted?.Destroy()).Forget();
    }

    public Task BuyPromo() => Buy(promoData!.promo!.Purchase);

    public Task BuyMultiPromo(int package) => Buy((promoData!.promo!.Data as MultiPackageOfferPromoData)?.packages.At(package));

    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        float away = MathF.Min(1, MathF.Abs(progress) / 2), scale = float.Lerp(1, ScaleFactor, away);
        Object.Scale = new(scale);
        // Neighbouring pages are partly behind the open page, so they must not react to clicks.
        _group.TakesPointers = away < .5f;
        foreach (var renderer in _renderers)
            renderer.SetFade(1 - away);
        return SwipeList.BouncyPosition(progress, .25f, (1 - scale) * .2f);
    }

    Task Buy(IPurchasable? product) => promoData!.promo!.Buy(product, Object.GetAbove<PromoScreen>()!);

    void Setup()
    {
        foreach (var renderer in _renderers)
            renderer.Setup(promoData!).Forget();
    }
}
