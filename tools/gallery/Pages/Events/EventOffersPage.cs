/*
 * Waits for three kinds of offers on the home location, then shows buttons for their screens, a
 * badge for each ticket type except None, and links that look up an offer. Find takes the first
 * active offer of a type, and its First call throws if there is none. Fill needs the offer of
 * materials at once for a link, not only on a click, which is why Create waits before it
 * constructs the page.
 */
using Corvane.Gui.Events;

namespace Corvane.Gallery;

/// <summary>Shows the temporary offers that <see cref="RareOffers.MakeAvailable"/> makes available.</summary>
public sealed class EventOffersPage : GamePage
{
    [Template("Gallery/Events/Offers")]
    public static async Task<EventOffersPage> Create()
    {
        await SampleGame.StartAsync();
        // The offers start one after the other, and the page needs these three.
        await Await.While(
            () => !HasBegun<DailyOfferMaterialsPromoBehaviour>() || !HasBegun<CurrencyOfferPromoBehaviour>() || !HasBegun<FarrowindMigrationPromoBehavior>(),
            timeout: 10);
        return new();
    }

    protected override void Fill()
    {
        // The functions look up their offer when the button is clicked, so a screen gets the offer
        // that is active then, not one kept since the page was filled.
        Add("Screens", Line(
            Open("All pages", () => ScreenController.Screen<PromoScreen>().Show(new PromoView.Data())),
            Open("A load of boards", () => ScreenController.Screen<BankOfferPromoScreen>().Show(Find<DailyOfferMaterialsPromoBehaviour>())),
            Open("A sale", () => ScreenController.Screen<CurrencyOfferPromoScreen>().Show(Find<CurrencyOfferPromoBehaviour>())),
            Open("Another game", () => Find<FarrowindMigrationPromoBehavior>().ShowScreen())));
        Add("Badges", Line([.. Enum.GetValues<PromoTicketType>().Where(type => type != PromoTicketType.None).Select(CreateTicket)]));
        Add("Links to offers", Line(
            CreateLink(link => link.FindSale(BankType.Cash)),
            CreateLink(link => link.FindMaterials(Find<DailyOfferMaterialsPromoBehaviour>().Data.Items.Select(part => part.item)))));
    }

    static bool HasBegun<T>() where T : PromoBehaviour => PromoSystem.GetActivePromos(PromoLocationType.Home).OfType<T>().Any();

    static T Find<T>() where T : PromoBehaviour => PromoSystem.GetActivePromos(PromoLocationType.Home).OfType<T>().First();

    static BlockButton Open(string text, Func<Task> open) =>
        new(Tone.Leaf, text) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(340, 84) } };

    static Panel CreateTicket(PromoTicketType type)
    {
        var ticket = new PromoTicket();
        ticket.SetTicket(type, 30);
        // The row goes by the preferred size, so the panel passes on the width of the ticket plus
        // 24 units.
        return new() { Rect = { PreferredWidth = ticket.Rect.Size.X + 24, PreferredHeight = 110 }, Children = [ticket] };
    }

    static OfferLink CreateLink(Action<OfferLink> find)
    {
        var link = new OfferLink();
        find(link);
        return link;
    }
}
