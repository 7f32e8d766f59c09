namespace Corvane.Gui.Events;

/// <summary>The page of an offer with three packages of increasing size: a crate, a barrow and a wagon.</summary>
[Template("packagesLayout")]
public sealed class PackagesLayout : PromoLayout
{
    public PackagesLayout()
    {
        // The packages stand side by side on the same line.
        var packages = new Row { Gap = 22, Align = Vector2.Zero };
        packages.Add(
            new Package(0, "openCrateLarge", 262, itemCount: 2).Sized(360, 560),
            new Package(1, "barrowLarge", 316, itemCount: 4).Sized(390, 656),
            new Package(2, "wagonLarge", 380, itemCount: 6).Sized(446, 738));
        Content.Add(packages.In(Anchor.Fill));
    }

    /// <summary>One of the packages: a container with items sticking out of it, and a button that buys it. It becomes paler after the purchase.</summary>
    sealed class Package : MultiPromoRenderer
    {
        readonly CanvasGroup _packageItemRoot = new();
        readonly Label _name = Lettering.Plain("", 36).Centred();

        public Package(int index, string container, float containerSize, int itemCount) : base(index)
        {
            // The container is smaller on neighbouring pages, and grows when the player turns to this one.
            var award = new PromoResizeRenderer(.7f) { Children = [new MultiPromoPackageAwardRenderer(index, container, containerSize, itemCount)] };
            var things = new Panel { With = [_packageItemRoot] };
            things.Add(award.On(Anchor.Bottom, y: 262), _name.Sized(height: 48).In(Anchor.FillBottom, new(15, 0, 15, 210)));
            With = [new BlockShape(Palette.Card, 30, 8).Drawn()];
            this.Add(
                things.In(Anchor.Fill),
                new MultiPromoPackageCostRenderer(index).On(Anchor.Bottom, y: 130),
                new MultiPromoBuyButtonRenderer(index).Sized(height: 92).In(Anchor.FillBottom, new(22, 0, 22, 26)),
                new MultiPromoTicketRenderer(index).On(Anchor.TopRight, 80, 28));
        }

        protected override void Show(Corvane.Events.MultiOfferMultiPromoBehaviour promo, PromoPackageAwardData package, bool isBought)
        {
            _name.Localized(package.caption);
            _packageItemRoot.Alpha = isBought ? .7f : 1;
        }
    }
}
