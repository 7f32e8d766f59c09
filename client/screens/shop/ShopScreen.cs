/*
 * Lists the placeable offers of the shop in pages, with a side tab for each page, and carries a
 * purchase through to the finished building. The constructor makes the tabs, Setup opens the first
 * page to show, and Open fills the grid with new cards whose callback is Buy. Buy closes the
 * screen before the player chooses a place, and only then asks the server for the entity.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>What can be placed on the farm. What is bought follows the pointer until it has its place.</summary>
public sealed class ShopScreen : StallScreen, IScreenSetup
{
    static readonly Lkey Shop = "Shop";

    readonly Panel _cards = new() { With = [new Grid { CellSize = new(300, 346), Gap = new(22, 16), Align = new(.5f, 1), Padding = new(20, 24) }] };
    readonly ScrollView _scroll = new() { Vertical = true, With = [new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = new(4, 0, 4, 6) } };
    readonly List<SideTab> _tabs = [];

    public ShopScreen() : base(Shop, StallWindow.Shop)
    {
        _scroll.Content = _cards.Rect;
        Content.Object.AddChild(new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 28, 6) { HasShadow = false } }],
            Rect = { Anchor = Anchor.Fill, Margins = new(294, 4, 22, 24) },
            Children = [_scroll],
        });
        foreach (var page in ShopData.Instance.pages)
        {
            // Each tab sits 124 below the one before: the third, with two in the list, gets -10 -
            // 2 * 124 = -258.
            var tab = new SideTab(page.icon.guid, page.caption.ToString()) { Rect = { Anchor = Anchor.TopLeft, Position = new(22, -10 - _tabs.Count * 124) } };
            tab.Clicked = () => Open(page, tab);
            // Keeps the order of the pages, since Setup uses one index for both lists.
            _tabs.Add(tab);
            Content.Object.AddChild(tab);
        }
    }

    public Task Setup()
    {
        // A negative answer falls back to the first page.
        int first = Math.Max(0, ShopData.Instance.GetPageForOpen());
        Open(ShopData.Instance.pages[first], _tabs[first]);
        return Task.CompletedTask;
    }

    void Open(ShopPageData page, SideTab tab)
    {
        _tabs.ForEach(other => other.IsChosen = other == tab);
        _cards.Object.DestroyChildren();
        // Elements of a page that are of another type get no card.
        foreach (var offer in page.availableElements.OfType<ShopEntityItemData>())
            _cards.Object.AddChild(new ShopEntityCard(offer, offer => Buy(offer).Forget()));
        _scroll.Value = new(0, 1);
    }

    async Task Buy(ShopEntityItemData offer)
    {
        // The lock covers only the payment check and the closing, and is released before the
        // placing starts.
        using (Lock())
        {
            if (!await UserGlobal.EnsureEnough(offer.Cost, LocationType.Shop))
                return;
            await ScreenController.Instance.PopScreen(this);
        }
        // Without a chosen corner it ends here, before any request is sent.
        if (await EditEntityTool.Place(offer.EntityData!) is not { } corner)
            return;
        // Collects the keys of the grass under the new building, whose positions are cut to whole
        // cells first, so 5.7 counts as 5.
        var tufts = Grass.InstanceReadonly.entities
            .Where(tuft => new RectInt(corner.x, corner.y, (int)offer.EntityData!.sizeX, (int)offer.EntityData.sizeY).Contains(new((int)tuft.Value.x, (int)tuft.Value.y)))
            .Select(tuft => tuft.Key);
        var response = await new PlayerMap.SpawnFromShopRequest { itemData = offer, x = corner.x, y = corner.y, grass = [.. tufts] };
        SoundConfig.startConstructEvent.PlayOnce();
        // Needs the sceneId from the response, so the entity can't appear before the server has
        // answered.
        var entity = await WorldController.Instance!.Home!.PlayerMap.Create(response.sceneId);
        entity.View.Alive()?.PlayClickAnim();
    }
}
