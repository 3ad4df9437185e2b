using System.Globalization;
using Game.Core;
using Game.Extensions;
using Game.Utils.ExtensionMethods;
using Platform;

namespace Client.Tests.Core;

public class FormattingTests : Trial
{
    public FormattingTests() => Terms.Fill([new TermLanguage("English", "en")], new Dictionary<string, string?[]>(
    [
        new("Client/d", ["d"]), new("Client/h", ["h"]), new("Client/m", ["m"]), new("Client/s", ["#s"]),
        new("Client/TimePassedNow", ["now"]), new("Client/TimePassedMinutes", ["min"]), new("Client/TimePassedHours", ["hours"]),
    ]));

    [Fact]
    public void Numbers_have_one_form_whatever_the_region_of_the_system()
    {
        FrameLoop.Quit();
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        StartLoop();
        string[] actual =
        [
            999.ToResourceString(true), 1099.ToResourceString(true), 1000.ToResourceString(false), 999_999_999ul.ToResourceString(false),
            1_234_567_890.ToResourceString(true), (-1500L).ToResourceString(), 12345.ToResourceString(false), 12345.ToStatString(),
            9999.GetFormatNumber(), 12345.GetFormatNumber(), 12_345_678.GetFormatNumber(), (-20000).GetFormatNumber(), 1.5f.ToCommaString(),
        ];
        string[] expected =
            ["999", "1K", "1\u2005000", "999.9M", "1.2B", "-1\u2005500", "12.3K", "12.3K", "9,999", "12.3k", "12.3kk", "-20,000", "1.5"];
        Assert.Equal(expected, actual);
        Assert.Equal("12.5%", 0.125f.ToPersentString());
    }

    [Theory]
    [InlineData("0:0:0:45", "45#s", "45#s", "45#s")]
    [InlineData("0:0:3:4", "3m 4#s", "3m 4#s", "3m 4#s")]
    [InlineData("0:2:3:4", "2h 3m ", "3m ", "2h 3m")]
    [InlineData("1:2:3:4", "1d 2h 3m ", "3m ", "1d 2h")]
    [InlineData("1:0:5:6", "1d 0h 5m 6#s", "5m 6#s", "1d 0h")]
    [InlineData("1:0:0:0", "1d 0h 0#s", "0#s", "1d 0h")]
    [InlineData("0:0:0:0", "0#s", "0#s", "")]
    [InlineData("-0:0:0:5", "-5#s", "-5#s", "")]
    public void Durations_show_their_units(string span, string days, string minutes, string brief)
    {
        var time = TimeSpan.Parse(span, CultureInfo.InvariantCulture);
        Assert.Equal((days, minutes, brief),
            (time.ToTimeString(TypeFormatTime.Days), time.ToTimeString(TypeFormatTime.Minute), time.ToTimeStringShort(TypeFormatTime.Days, 2)));
    }

    [Fact]
    public void The_age_of_a_moment_is_rounded_to_the_even_neighbour()
    {
        var now = new DateTime(2030, 5, 5);
        Assert.Equal("now", now.AddSeconds(30).TimeAgo(now));
        Assert.Equal("2 min", now.AddSeconds(-90).TimeAgo(now));
        Assert.Equal("2 min", now.AddSeconds(-150).TimeAgo(now));
        Assert.Equal("24 hours", now.AddHours(-23.7).TimeAgo(now));
    }

    [Fact]
    public void Clock_texts_digits_and_names()
    {
        Assert.Equal(["2:05.67", "02:05", "05:67", "error"], new[] { "0:00.00", "#00:00", "00.00", "mm:ss" }.Select(format => 125.678f.FloatToTime(format)));
        Assert.Equal([255, 3, 0, 5], (-305).ToDigits(true));
        Assert.Equal([0], 0.ToDigits(true));
        var buffer = new byte[4];
        Assert.Equal(3, (-305).ToDigits(buffer, withSign: false));
        Assert.Equal([3, 0, 5], buffer[..3]);

        Assert.Equal(["equipment_weapon", "uiview", "item2_name", "some_name"],
            new[] { "EquipmentWeapon", "UIView", "Item2Name", "Some-Name" }.Select(StringEx.ToUnderscore));
        Assert.Equal("Hello world", "<b>Hello</b> <color=#FF0000>world</color>".ToNonRichString());
        Assert.Equal("#FF7F00", new Colour(1, 0.5f, 0, 0.3f).ToRGBHex());
        Assert.Equal(DayOfWeek.Monday, "Monday".ToEnum<DayOfWeek>());
        Assert.Throws<ArgumentException>(() => "1".ToEnum<DayOfWeek>());
    }

    [Fact]
    public void Game_time_counts_whole_milliseconds_since_2000()
    {
        var start = new DateTime(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        Assert.Equal(1000, start.AddTicks(10009999).ToGameTime());
        Assert.Equal(0, start.AddTicks(-5000).ToGameTime());
        Assert.Equal(start.AddDays(1), 86_400_000L.ToGameDateTime());

        var server = new TimeWithOffset();
        server.SetSourceTime(Clock.Utc.AddSeconds(90));
        Pass(1);
        Assert.Equal(Clock.Utc.AddSeconds(90), server.Now);
        Assert.Equal(Clock.Utc, server.FromServerTime(server.Now));
        Assert.Equal(default, server.FromServerTime(default));
    }
}
