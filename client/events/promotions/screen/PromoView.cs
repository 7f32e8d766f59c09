using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A page about one promotion. Its configuration names the layout, and the blocks of that show what they find.</summary>
public sealed class PromoView : UIComponent, IDataView<PromoView.Data>, ISwipeView, IPromoShop
{
    /// <summary>Of the pages beside the open one.</summary>
    const float ScaleFactor = .9f;

    readonly CanvasGroup _group = new();
    readonly NewestLoad _layouts = new();
    IPromoRenderer[] _renderers = [];
    AssetReferenceGameObject? _configLayout;

    public PromoView() => With = [_group];

    /// <summary>What a screen about a promotion opens with.</summary>
    public class Data
    {
        public PromoBehaviour? promo { get; init; }

        /// <summary>It opens by itself.</summary>
        public bool autoshow { get; init; }

        /// <summary>All that the promotion's layout is made of, once it was fetched.</summary>
        public AssetCollectionCache? assets { get; private set; }

        /// <summary>Fetches what the screen can't be built without.</summary>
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

    /// <summary>Buys what the page is about.</summary>
    public Task BuyPromo() => Buy(promoData!.promo!.Purchase);

    /// <summary>Buys one of its packages.</summary>
    public Task BuyMultiPromo(int package) => Buy((promoData!.promo!.Data as MultiPackageOfferPromoData)?.packages.At(package));

    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        float away = MathF.Min(1, MathF.Abs(progress) / 2), scale = float.Lerp(1, ScaleFactor, away);
        Object.Scale = new(scale);
        // Those beside the open page can't be seen, so they can't be clicked either.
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
