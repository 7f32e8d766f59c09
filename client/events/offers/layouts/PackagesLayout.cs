using Corvane.Kit;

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
            var things = new Panel { With = [_packageItemRoot], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
            var award = new PromoResizeRenderer(.7f)
            {
                Children = [new MultiPromoPackageAwardRenderer(index, holder, size, heap)],
                Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 262) }
            };
            (_name.Rect.Anchor, _name.Rect.Size, _name.Rect.Position) = (Anchor.FillBottom with { Pivot = new(.5f) }, new(-30, 48), new(0, 234));
            things.Add(award, _name);
            BuyButton = new(index) { Rect = { Anchor = Anchor.FillBottom, Size = new(-44, 92), Position = new(0, 26) } };
            var cost = new MultiPromoPackageCostRenderer(index) { Rect = { Anchor = Anchor.Bottom with { Pivot = new(.5f) }, Position = new(0, 130) } };
            var ticket = new MultiPromoTicketRenderer(index) { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-80, -28) } };
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 8), TakesPointers = false }];
            Children = [things, cost, BuyButton, ticket];
        }

        public MultiPromoBuyButtonRenderer BuyButton { get; }

        protected override void Show(Corvane.Events.MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
        {
            _name.Localized(package.caption);
            _packageItemRoot.Alpha = isBought ? .7f : 1;
        }
    }
}
