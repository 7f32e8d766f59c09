namespace Corvane.Gui.Events;

/// <summary>The page of an offer with three packages of increasing size: a crate, a barrow and a wagon.</summary>
[Template("packagesLayout")]
public sealed class PackagesLayout : PromoLayout
{
    public PackagesLayout() => Content.Add(
        new Package(0, "openCrateLarge", 262, heap: 2).At(Left, Bottom - 560, 360, 560),
        new Package(1, "barrowLarge", 316, heap: 4).At(734, Bottom - 656, 390, 656),
        new Package(2, "wagonLarge", 380, heap: 6).At(1146, Bottom - 738, 446, 738));

    /// <summary>One of the packages. It becomes paler after the purchase.</summary>
    sealed class Package : MultiPromoRenderer
    {
        readonly CanvasGroup _packageItemRoot = new();
        readonly Label _name = Lettering.Plain("", 36).Centred();

        public Package(int index, string holder, float size, int heap) : base(index)
        {
            BuyButton = new(index);
            var award = new PromoResizeRenderer(.7f) { Children = [new MultiPromoPackageAwardRenderer(index, holder, size, heap)] };
            var things = new Panel { With = [_packageItemRoot] };
            things.Add(award.On(Anchor.Bottom, y: 262), _name.Sized(height: 48).In(Anchor.FillBottom, new(15, 0, 15, 210)));
            With = [new BlockShape(Palette.Card, 30, 8).Drawn()];
            Children =
            [
                things.In(Anchor.Fill),
                new MultiPromoPackageCostRenderer(index).On(Anchor.Bottom, y: 130),
                BuyButton.Sized(height: 92).In(Anchor.FillBottom, new(22, 0, 22, 26)),
                new MultiPromoTicketRenderer(index).On(Anchor.TopRight, 80, 28)
            ];
        }

        public MultiPromoBuyButtonRenderer BuyButton { get; }

        protected override void Show(Corvane.Events.MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
        {
            _name.Localized(package.caption);
            _packageItemRoot.Alpha = isBought ? .7f : 1;
        }
    }
}
