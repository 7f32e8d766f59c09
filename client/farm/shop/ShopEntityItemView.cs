using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Farm;

/// <summary>Something for the farm. Its panels tell the price, or what the player lacks for it.</summary>
public sealed class ShopEntityItemView : UIComponent
{
    public ShopEntityItemView(ShopEntityItemData offer, Action<ShopEntityItemData> buy)
    {
        (ShopData, Requirement, Buy) = (offer, offer.GetRequirement(), () => buy(offer));
        bool isLocked = Requirement != null;
        var entityView = new EntityImage { scaleHeight = true, Rect = { Size = new(190), Position = new(0, 56) } };
        entityView.Set(PlayerData.view);
        if (isLocked)
        {
            entityView.image.Material = Grey.Material;
            entityView.image.Color = Color.White.Fade(.5f);
        }
        var padlock = Icons.Image("lock", 96);
        padlock.Rect.Position = new(0, 42);
        // Many players tap the picture, not the price.
        With = [new ShapeImage { Shape = new BlockShape(isLocked ? Tone.Off with { Face = Tone.Off.Light } : Palette.Card, 26, 7) }, new Button { Clicked = isLocked ? null : Buy }];
        Children = isLocked ? [entityView, padlock] : [new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 100), TakesPointers = false, Rect = { Size = new(200), Position = new(0, 56) } }, entityView];
        var price = new EntityPanel();
        BuyButton = price.Button;
        foreach (var panel in (BaseEntityPanel[])[price, new RequirementPanel()])
        {
            Object.AddChild(panel);
            panel.SetData(this);
        }
    }

    public ShopEntityItemData ShopData { get; }

    public PlayerEntityData PlayerData => ShopData.EntityData!;

    /// <summary>What still stands in the way.</summary>
    public Requirement? Requirement { get; }

    /// <summary>The player has one in store, which costs nothing.</summary>
    public bool FromInventory => PlayerData is DecorData decor && Inventory.InstanceReadonly.Count(ItemStack.FarmDecor(decor, 1)) > 0;

    public bool ShowsRequirement => Requirement != null && !FromInventory && !ShopData.UseCustomEntityPanel;

    public Action Buy { get; }

    public BlockButton BuyButton { get; }
}
