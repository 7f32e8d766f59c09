using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Starts an app with everything that streets need, but without the rest of the game.</summary>
static class StreetApp
{
    public static TestApp Start(bool draws = false)
    {
        GameProcess.Prepare();
        var app = TestApp.Start(new() { WindowSize = new(640, 360), Draws = draws, TemplateAssemblies = [typeof(Initialization).Assembly] });
        try
        {
            Bundler.ServeAssetStore();
            app.Await(Bundler.Initialize());
            app.Await(CityBuilderConfig.instance!.Init());
            return app;
        }
        catch
        {
            // The next test can't start before this app has ended.
            app.Dispose();
            throw;
        }
    }

    public static SurfaceDescription Surface(string alias) => CityBuilderConfig.instance!.Find<SurfaceDescription>(alias)!;
}
