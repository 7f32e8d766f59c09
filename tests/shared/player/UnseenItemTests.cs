/*
 * Each test starts from something marked as new, sends the request that reports it as seen and
 * checks that the mark is gone. Marks of shop pages and avatars are read from Variables, those of
 * city decorations from PlayerCity. A shop page is already marked for a new player, whereas the
 * avatar must be given and the decoration marked by a request first.
 */
using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks what the game marks as new until the player has seen it.</summary>
public class UnseenItemTests
{
    [Fact]
    public async Task ShopOffersCountAsNewUntilTheirPageIsSeen()
    {
        var player = await GamePlayer.Create();
        // First throws if no page is marked, so the shop data must contain a page with unseen
        // offers.
        var page = ShopData.Instance.pages.First(page => player.Ask(() => Variables.InstanceReadonly.HasUnseenNotifies(page)));
        await player.Play(new Variables.ResetShopNotifications { pageId = page.itemId });
        Assert.False(player.Ask(() => Variables.InstanceReadonly.HasUnseenNotifies(page)));
    }

    /// <summary>The player gets the same avatar twice, which must not count as two new ones.</summary>
    [Fact]
    public async Task AvatarCountsAsNewUntilItIsSeen()
    {
        var player = await GamePlayer.Create();
        var avatar = GameData.All<AvatarData>().First();
        await player.Give(ItemStack.Avatar(avatar), ItemStack.Avatar(avatar));
        Assert.Equal([avatar.itemId], player.Server<Variables>().newAvatars);
        await player.Play(new Variables.ViewNewAvatars());
        Assert.Empty(player.Server<Variables>().newAvatars);
    }

    [Fact]
    public async Task DecorationCountsAsNewUntilItIsSeen()
    {
        var player = await GamePlayer.Create();
        var sign = ContentFiles.Get<CityDecorationInstanceData>("loveCitySign").sceneId;
        await player.Play(new PlayerCity.DecorUnseenRequest { sceneId = sign, value = true });
        Assert.Equal([sign], player.Server<PlayerCity>().unseenDecors);
        // Without a value, the request removes the mark.
        await player.Play(new PlayerCity.DecorUnseenRequest { sceneId = sign });
        Assert.Empty(player.Server<PlayerCity>().unseenDecors);
    }
}
