/*
 * Checks that AppsFlyerWrapper.Init starts the service only when its conditions hold, and then
 * just once. The nested Service records each call as text, so that one comparison covers arguments
 * and order. The wrapper and the app settings are static, so the steps build on each other and the
 * finally block puts the settings back.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class AttributionTests
{
    /// <summary>A process can start the attribution service only once, so a single test covers everything.</summary>
    [Fact]
    public void AttributionStartsOnceInReleaseBuildsWithAKey()
    {
        GameProcess.Prepare();
        using var app = TestApp.Start(new() { Draws = false });
        var service = new Service();
        AppsFlyerWrapper.Service = service;
        try
        {
            AppVersion.App.Attribution.Key = "key";
            AppsFlyerWrapper.Init("tester");
            AppVersion.App.SetFlag(AppVersion.BuildFlags.Release, true);
            AppVersion.App.Attribution.Key = "";
            AppsFlyerWrapper.Init("nobody");
            // The first Init had a key but no release flag, the second had the flag but no longer
            // that key. Neither may reach the service.
            Assert.Empty(service.Calls);
            Assert.Null(AppsFlyerWrapper.AppsFlyer);

            (AppVersion.App.Attribution.Key, AppVersion.App.Attribution.StoreId) = ("key", "42");
            AppsFlyerWrapper.Init("first");
            AppsFlyerWrapper.Init("second");
            // The second Init adds nothing, and the customer id must be set before the service
            // starts.
            Assert.Equal(["customer first", "debug True", "key 42", "start"], service.Calls);
            Assert.Equal("install", AppsFlyerWrapper.AppsFlyer);
        }
        finally
        {
            AppVersion.App.SetFlag(AppVersion.BuildFlags.Release, false);
            AppVersion.App.Attribution = new();
            AppsFlyerWrapper.Service = null;
        }
    }

    sealed class Service : IAttributionService
    {
        public List<string> Calls { get; } = [];

        public void SetCustomerUserId(string id) => Calls.Add($"customer {id}");
        public void SetDebugMode(bool on) => Calls.Add($"debug {on}");
        public void Initialize(string key, string storeId) => Calls.Add($"{key} {storeId}");
        public void Start() => Calls.Add("start");
        public string GetInstallId() => "install";
    }
}
