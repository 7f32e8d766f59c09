using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Gui.Farm;

/// <summary>What can be placed on the farm. What is bought follows the pointer until it has its place.</summary>
public sealed class ShopScreen : StallScreen, IScreenSetup, IScreenSetup<PlayerEntityData>
{
    static readonly Lkey Shop = "Shop";

    readonly Panel _cards = new() { With = [new Grid { CellSize = new(300, 346), Gap = new(22, 16), Align = new(.5f, 1), Padding = new(20, 24) }] };
    readonly ScrollView _scroll = new() { Vertical = true, With = [new TouchArea()], Rect = { Anchor = Anchor.Fill, Margins = new(4, 0, 4, 6) } };
    readonly TabBar _tabs = new() { tabPrototype = () => new WindowTab(), With = [new Column { Gap = 10 }], Rect = { Anchor = Anchor.TopLeft, Position = new(22, -10) } };

    /// <summary>Something that was bought stands in its place.</summary>
    public readonly record struct Spawn(PlayerEntityBehaviour Entity) : EventManager.IEvent;

    public ShopScreen() : base(Shop, StallWindow.Shop)
    {
        _scroll.Content = _cards.Rect;
        Content.Object.AddChild(new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.Butter }, 28, 6) { HasShadow = false } }],
            Rect = { Anchor = Anchor.Fill, Margins = new(294, 4, 22, 24) },
            Children = [_scroll],
        });
        Content.Object.AddChild(_tabs);
        foreach (var page in ShopData.Instance.pages)
            _tabs.AddTab(page, page.caption, page.icon.GetSprite());
        _tabs.OnTabChange = tab =>
        {
            Open((ShopPageData)tab!.key!);
            if (active)
                SoundConfig.C.shopChangeTabEvent.PlayOnceInUI();
        };
    }

    /// <summary>The cards of the open page.</summary>
    public IEnumerable<ShopEntityItemView> Offers => [.. _cards.Object.AllBelow<ShopEntityItemView>()];

    public Task Setup()
    {
        _tabs.SetActiveTab(Math.Max(0, ShopData.Instance.GetPageForOpen()));
        return Task.CompletedTask;
    }

    /// <summary>Opens where something is sold.</summary>
    public Task Setup(PlayerEntityData wanted)
    {
        _tabs.SetActiveTab(Math.Max(0, Array.FindIndex(ShopData.Instance.pages, page => page.availableElements.OfType<ShopEntityItemData>().Any(offer => offer.EntityData == wanted))));
        return Task.CompletedTask;
    }

    protected internal override Task OnOpen()
    {
        SoundConfig.C.shopOpeningEvent.PlayOnceInUI();
        return base.OnOpen();
    }

    void Open(ShopPageData page)
    {
        _cards.Object.DestroyChildren();
        foreach (var offer in page.availableElements.OfType<ShopEntityItemData>())
            _cards.Object.AddChild(new ShopEntityItemView(offer, offer => Buy(offer).Forget()));
        _scroll.Value = new(0, 1);
    }

    async Task Buy(ShopEntityItemData offer)
    {
        using (Lock())
        {
            if (!await UserGlobal.EnsureEnough(offer.Cost, LocationType.Shop))
                return;
            await ScreenController.Instance.PopScreen(this);
        }
        if (await UserGlobal.PlaceEntity(offer.EntityData!) is not { } place)
            return;
        var response = await new PlayerMap.SpawnFromShopRequest { itemData = offer, x = (int)place.x, y = (int)place.y, grass = place.grass ?? [] };
        SoundConfig.C.startConstructEvent.PlayOnceInUI();
        var entity = await WorldController.Instance!.Home!.PlayerMap.Create(response.sceneId);
        entity.View.Alive()?.PlayClickAnim();
        EventManager.Instance.Dispatch(new Spawn(entity));
    }
}
