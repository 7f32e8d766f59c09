/*
 * Checks which quality a device gets by default, and what each quality level changes in the
 * running game. The first test only calls GetDefaultQuality with a made-up device. The second
 * starts an app, sets a level and draws a frame, then reads the settings and the height of the
 * drawn picture.
 */
using Engine.Testing;
using static Corvane.Quality;

namespace Corvane.Client.Tests;

public sealed class QualityTests
{
    const string Desktop = "Debian GNU/Linux 12 (bookworm)";

    /// <summary>
    /// The cases sit on both sides of the limits: 1999 and 2000 MHz, 2 and 3 processors, 2047 and
    /// 2048 MB, 512 and 513 MB. One weak value is enough for a low level, even if the others are
    /// high. If the memory is unknown, the name of the graphics card can still lead to Low.
    /// </summary>
    [Theory]
    [InlineData(QualityLevel.High, 2000, 3, 2048)]
    [InlineData(QualityLevel.Low, 1999, 8, 4096)]
    [InlineData(QualityLevel.Low, 3000, 2, 4096)]
    [InlineData(QualityLevel.Medium, 3000, 8, 2047)]
    [InlineData(QualityLevel.Medium, 3000, 8, 513, "Android OS 8.1.0 / API-27")]
    [InlineData(QualityLevel.Low, 3000, 8, 512)]
    [InlineData(QualityLevel.Low, 3000, 8, 4096, "Android OS 7.0 / API-24")]
    [InlineData(QualityLevel.High, 3000, 8, 0, Desktop, "AMD Radeon RX 6600 (radeonsi, navi23, LLVM 15.0.6)")]
    [InlineData(QualityLevel.Low, 3000, 8, 0, Desktop, "llvmpipe (LLVM 15.0.6, 256 bits)")]
    // Zero means that the processor's speed and the size of the graphics memory are unknown.
    [InlineData(QualityLevel.High, 0, 4, 0)]
    public void DefaultQualityDependsOnTheDevice(
        QualityLevel expected, int megahertz, int processors, long megabytes, string system = Desktop, string card = "") =>
        Assert.Equal(expected,
            GetDefaultQuality(new("", "", "", system, "en", "", 0, megabytes << 20) { ProcessorSpeed = megahertz, GraphicsCard = card }, processors));

    /// <summary>
    /// Levels between the named ones are valid too: 149 is still without shadows but already has
    /// the full height.
    /// </summary>
    [Theory]
    [InlineData(100, false, false, 590)]
    [InlineData(149, false, false, 1080)]
    [InlineData(150, true, false, 1080)]
    [InlineData(200, true, true, 1080)]
    public void QualityLevelsChangeShadowsReflectionsAndSharpness(int level, bool shadows, bool reflections, int height)
    {
        using var app = TestApp.Start(new() { WindowSize = new(2340, 1080) });
        int drawnHeight = 0;
        // The effect receives the picture that the camera has drawn, so its height shows the real
        // drawing size.
        App.Scenes.Persistent.Add(new Camera { Effect = (picture, _) => drawnHeight = picture.Height });
        SetQuality((QualityLevel)level);
        app.Frames();
        Assert.Equal((level, shadows, reflections), (GetCurrentQuality(), IsShadow, IsReflection));
        Assert.Equal((shadows, height), (App.Graphics.Shadows, drawnHeight));
        // Only the game's picture gets smaller, not the window.
        Assert.Equal(new(2340, 1080), App.Window.Size);
    }
}
