namespace Pembra.Tests;

public sealed class AnnouncementMarkupTests
{
    [Theory]
    [InlineData("<font size=30 align=1>Hello</font><img src=\"a.png\" width=600 height=300>", "Hello 30 10 1 |a.png 600 300 10")]
    [InlineData("<font linktext=\"https://a.example/b?c=d\" size= 18 >Go</font>", "Go 18 10 0 https://a.example/b?c=d")]
    [InlineData("<img src=\"b.png\" width=10 height=20 space=5><font>Caption</font>", "b.png 10 20 5|Caption 20 10 0 ")]
    [InlineData("<img src=\"b.png\" width=10 height=20 space=>", "b.png 10 20 10")]
    [InlineData("<font>a<br/>b</font>\n<font>dropped</font></font>", "a<br/>b 20 10 0 ")]
    [InlineData("<font size=big>lost</font><font>kept</font>", "kept 20 10 0 ")]
    [InlineData("<img width=1 src=\"c.png\" height=2><font>kept</font>", "kept 20 10 0 ")]
    [InlineData("<img src=\"c.png\" width=1 height=2>x<font>kept</font><font size=3", "kept 20 10 0 ")]
    [InlineData(null, "")]
    public void A_body_falls_into_blocks_and_a_broken_one_costs_only_itself(string? body, string expected) =>
        Assert.Equal(expected, string.Join('|', AnnouncementContent.ParseContent(body).Select(Describe)));

    [Fact]
    public void A_date_that_is_none_is_not_shown() => Assert.Equal("", new AnnouncementContent(new() { Show = "soon" }).Date);

    [Theory]
    [InlineData("file:///etc/passwd")]
    [InlineData("/usr/bin/env")]
    [InlineData("mailto:a@b.example")]
    [InlineData("pembra.example")]
    public void Only_web_pages_are_opened(string address) => Assert.False(PluginFunctions.OpenWebPage(address));

    static string Describe(AnnouncementBlock block) => block switch
    {
        AnnouncementText text => $"{text.Word} {text.Size} {text.Space} {text.Align} {text.LinkTxt}",
        AnnouncementImage picture => $"{picture.URL} {picture.Width} {picture.Height} {picture.Space}",
        _ => "",
    };
}
