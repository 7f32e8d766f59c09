namespace Corvane.Client.Tests;

/// <summary>Tests at which position of the farm a new object appears: the player must see it, and it may not hide anything.</summary>
/// <remarks>
/// This is the farm at the start of each test, with an apple tree, the cowshed, the mill and six fields.
/// The player sees it from the lower right corner, so objects hide what is to the left of them and above them on this map.
/// <code>
///     0123456789…
///   1 AA....CCC.MMM...
///   2 AA....CCC.MMM...
///   3 ......CCC.MMM...
///   4 ................
///   5 .FFFFFF.........
///   6 .FFFFFF.........
///   7 .FFFFFF.........
///   8 .FFFFFF.........
/// </code>
/// </remarks>
public sealed class ShopPlacementTests : EditingGameTests
{
    /// <summary>The middle of a cell with free ground around it.</summary>
    static readonly Vector2 FreeGround = new(10.5f, 6.5f);

    /// <summary>The player buys a hay bale while the shop would place it behind the mill, which hides it completely.</summary>
    /// <param name="isDragged">Whether the player drags the hay bale to this position. Otherwise the player only clicks its price.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void PurchaseStaysBehindTheMillOnlyIfThePlayerDropsItThere(bool isDragged)
    {
        GetRich();
        var mill = Scene.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        var behindMill = mill.position - Vector2.UnitX;
        AimAt(behindMill + new Vector2(.5f));
        OpenShop("decor");
        if (isDragged)
            DragOutOfTheShop("hayBale");
        else
            ChooseInShop("hayBale");
        var bale = Tool.PlayerEntity!;
        Assert.Equal(isDragged, bale.position == behindMill);
        Assert.Equal(isDragged ? "feedMill" : "hayBale", GetVisibleNameAt(bale));
    }

    /// <summary>The player buys a bakery. The nearest free position is directly in front of a hay bale, which the bakery would hide completely.</summary>
    /// <param name="hasRoom">Whether the bakery has room at the position that the shop prefers. Otherwise, the hay bale is in the way.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void PurchaseHidesNoOtherObject(bool hasRoom)
    {
        GetRich();
        AimAt(FreeGround);
        OpenShop("decor");
        var bale = ChooseInShop("hayBale");
        ClickAndWait(Tool.ApplyButton.Rect);
        var preferred = bale.position + (hasRoom ? Vector2.UnitX : -Vector2.UnitY);
        var bakeryData = GlobalConfigs.Instance.entities.bakery;
        AimAt(preferred + new Vector2(bakeryData.sizeX, bakeryData.sizeY) / 2);
        OpenShop("factories");
        var bakery = ChooseInShop("bakery");
        Assert.Equal("bakery", bakery.Data.name);
        Assert.Equal("hayBale", GetVisibleNameAt(bale));
    }

    /// <summary>The player buys an apple tree while the shop would place it in front of a field. The farm's first apple tree is farther away.</summary>
    [Fact]
    public void PurchaseThatWouldHideAnObjectStaysNearItsFreePosition()
    {
        GetRich();
        var besideTheFields = new Vector2(7, 6);
        AimAt(besideTheFields + Vector2.One);
        OpenShop("fields");
        var tree = ChooseInShop("appleTree");
        Assert.Equal(1, Vector2.Distance(besideTheFields, tree.position));
    }

    [Fact]
    public void NewFieldsStayInLineEvenBehindTallCrops()
    {
        const int radius = 5;
        GetRich();
        Sow(Fields, "corn");
        Game.RestartLater(Duration.Minutes(30));
        foreach (var field in Fields)
        {
            Assert.True(EntityPlaceChecker.TryFindPositionNear(field, radius, out var nearest));
            Assert.True(EntityPlaceChecker.TryFindVisiblePositionNear(field, MathUtils.Round(field.position), radius, out var offered));
            Assert.Equal(nearest, offered);
        }
    }

    /// <summary>Moves the camera so that clicked offers appear at a position of the farm.</summary>
    /// <param name="middle">The position for the middle of the offered object, in farm cells.</param>
    static void AimAt(Vector2 middle)
    {
        var world = WorldController.Instance!;
        var offset = FieldSpace.ToWorld(middle) - world.ScreenToWorldPos(ShopScreen.DefaultItemPosition);
        world.CameraController.SetCameraPosition(world.CameraController.WorldFocus + offset);
    }

    /// <summary>Drags an object out of the shop, to the position at which it would also appear after a click.</summary>
    void DragOutOfTheShop(string name)
    {
        var besideTheShop = new Vector2(60, 200);
        // The pointer stays at the last position for a moment, so that the shop can close before the release.
        App.Drag(steps: 20, App.Center(Offer(name).Rect), besideTheShop, ShopScreen.DefaultItemPosition, ShopScreen.DefaultItemPosition);
        App.Advance(2);
    }

    /// <summary>Returns the name of the object that the player sees at the middle of an entity: the entity itself, or one in front of it.</summary>
    static string GetVisibleNameAt(PlayerEntityBehaviour entity)
    {
        var middle = Vector3.Transform(entity.View!.Bounds.Center, entity.View.Object.LocalToWorld);
        var front = Scene.Raycast(WorldController.Instance!.WorldToScreenPos(middle))[0];
        return front.Object.GetAbove<PlayerEntityBehaviour>()!.Data.name;
    }
}
