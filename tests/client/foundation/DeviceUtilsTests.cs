/*
 * Checks that the major version is read from an Android system name, 8 from "8.1.0", and that any
 * other name tested, even an empty one, gives the fallback 99.
 */
namespace Corvane.Client.Tests;

public sealed class DeviceUtilsTests
{
    [Theory]
    [InlineData("Android OS 8.1.0 / API-27 (OPM1.171019.011)", 8)]
    [InlineData("Android OS 10 / API-29 (QP1A.190711.020)", 10)]
    [InlineData("Debian GNU/Linux 12", 99)]
    [InlineData("", 99)]
    public void TheMajorVersionOfAndroidIsRead(string system, int expected) => Assert.Equal(expected, DeviceUtils.GetAndroidVersion(system, 99));
}
