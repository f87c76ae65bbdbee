namespace Engine.Tests.Ui;

public sealed class SpinTests : UiFixture
{
    [Theory]
    [InlineData("t 0 -110")]
    [InlineData("br 88 28")]
    public void What_spins_turns_about_its_middle_by_whichever_edge_it_is_placed(string place)
    {
        Show($"""<sp_Still src="px" at="{place}" size="200"/><sp_Wheel src="px" at="{place}" size="200" idle="spin 4"/>""");

        Pilot.Run(1);

        Assert.Equal(0, Vector2.Distance(The<UiRect>("sp_Still").CanvasBounds.Centre, The<UiRect>("sp_Wheel").CanvasBounds.Centre), 0.01);
    }
}
