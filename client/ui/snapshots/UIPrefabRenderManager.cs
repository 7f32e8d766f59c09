namespace Corvane.Gui;

/// <summary>Makes pictures of objects of the world for screens. So far there are none.</summary>
public static class UIPrefabRenderManager
{
    /// <summary>One place less shows the picture.</summary>
    /// <returns>False if it was made elsewhere.</returns>
    public static bool ReleaseSprite(Sprite? sprite) => false;
}
