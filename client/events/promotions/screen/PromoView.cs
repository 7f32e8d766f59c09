using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The page of one promotion. The promotion's record determines the layout, which consists of blocks with the promotion's data.</summary>
public sealed class PromoView : UIComponent, IDataView<PromoView.Data>, ISwipeView, IPromoShop
{
    /// <summary>The scale of the pages beside the open one.</summary>
    const float ScaleFactor = .9f;

    readonly CanvasGroup _group = new();
    readonly NewestLoad _layouts = new();
    IPromoRenderer[] _renderers = [];

    /// <summary>The layout that was last requested. It may still be loading.</summary>
    AssetReferenceGameObject? _configLayout;

    public PromoView() => With = [_group];

    public Data? promoData { get; private set; }

    /// <summary>The promotion of this page. Must not be read before <see cref="SetData"/> was called.</summary>
    PromoBehaviour Promo => promoData!.promo!;

    /// <summary>Shows a promotion, whose <see cref="Data.Preload"/> must have completed.</summary>
    public void SetData(Data data)
    {
        promoData = data;
        var layout = Promo.Data.otherSettings.promoLayout;
        if (layout == _configLayout)
        {
            Setup();
            return;
        }
        _configLayout = layout;
        _renderers = [];
        Object.DestroyChildren();
        _layouts.Show(this, data.assets!.Instantiate(layout, Object), show: _ =>
        {
            _renderers = [.. Object.AllBelow<IPromoRenderer>(inactive: true)];
            Setup();
        }, discard: unwanted => unwanted?.Destroy()).Forget();
    }

    public Task BuyPromo() => Buy(Promo.Purchase);
    public Task BuyMultiPromo(int package) => Buy((Promo.Data as MultiPackageOfferPromoData)?.packages.At(package));

    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        // The progress is the distance in half pages.
        float pagesAway = MathF.Min(1, MathF.Abs(progress) / 2), scale = float.Lerp(1, ScaleFactor, pagesAway);
        Object.Scale = new(scale);
        // Neighbouring pages are partly behind the open page, so they must not react to clicks.
        _group.TakesPointers = pagesAway < .5f;
        foreach (var renderer in _renderers)
            renderer.SetFade(1 - pagesAway);
        return SwipeList.BouncyPosition(progress, bounce: .25f, edge: (1 - scale) * .2f);
    }

    Task Buy(IPurchasable? product) => Promo.Buy(product, Object.GetAbove<PromoScreen>()!);

    void Setup()
    {
        foreach (var renderer in _renderers)
            renderer.Setup(promoData!).Forget();
    }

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
}
