using Corvane.World;

namespace Corvane.Farm;

public static class HomeExtensions
{
    extension(WorldController world)
    {
        /// <summary>The farm, if that is where the player is.</summary>
        public HomeScene? Home => world.CurrentScene as HomeScene;
    }
}
