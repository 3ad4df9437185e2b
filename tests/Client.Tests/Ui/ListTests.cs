using System.Numerics;
using Game.UI;
using Platform;

namespace Client.Tests.Ui;

public sealed class ListTests : Trial
{
    const float Spacing = 10, ViewHeight = 1000;

    static readonly Vector2 middle = new(270, 480);

    readonly UiRect screen;
    readonly InfiniteScroll list;
    readonly List<int> clicked = [];
    int count = 1000, rowsBuilt;

    public ListTests()
    {
        screen = UiRect.New("Canvas");
        screen.Object.Add<Canvas>();
        list = screen.AddRecyclingList<Row>(BuildRow, () => count, Fill, Spacing).Anchor(Alignment.Centre, 0, 0, 800, ViewHeight);
        Frames(3);
    }

    sealed class Row : Component
    {
        public int Index;
    }

    [Fact]
    public void The_wheel_moves_by_whole_steps_to_both_ends_with_a_few_rows()
    {
        var end = TopOf(count) - ViewHeight;
        foreach (var notches in (float[])[-7, 7])
            for (var i = 0; i < 200; i++)
            {
                var (before, bar) = (Offset(), list.Scrollbar!.Value);
                Host.ReportWheel(middle, new(0, notches));
                Frames(1);
                Assert.Equal(Math.Clamp(before - notches * list.WheelStep, 0, end), Offset(), 0.5f);
                Assert.True((list.Scrollbar.Value - bar) * notches <= 0, "The bar stepped back.");
                if (i == 199)
                    Assert.Equal(notches < 0 ? 1 : 0, list.Scrollbar.Value);
            }

        Assert.InRange(rowsBuilt, 1, 16);
    }

    [Fact]
    public void Rows_stay_under_a_dragging_pointer_while_earlier_ones_are_made()
    {
        list.GoToListItem(500);
        var start = Offset();
        Assert.Equal(TopOf(500), start, 0.5f);
        Host.ReportPointer(0, middle, isDown: true);
        Host.ReportPointer(0, middle - new Vector2(0, 20), isDown: true);
        for (var step = 1; step < 30; step++)
        {
            Host.ReportPointer(0, middle - new Vector2(0, 20 + step * 90), isDown: true);
            Frames(1);
            Assert.Equal(start - step * 180, Offset(), 0.5f);
        }
    }

    [Fact]
    public void The_bar_leads_through_the_whole_list_without_stepping_back()
    {
        var before = -1f;
        for (var i = 0; i <= 400; i++)
        {
            list.Scrollbar!.Value = i / 400f;
            Frames(1);
            Assert.True(Offset() > before);
            before = Offset();
        }

        Assert.Equal(TopOf(count) - ViewHeight, before, 0.5f);
    }

    [Fact]
    public void A_refresh_keeps_the_place_and_a_list_that_has_shrunk_shows_its_start()
    {
        list.RefreshContent(40, 33);
        var before = Offset();
        list.RefreshContent();
        Assert.Equal(before, Offset(), 0.5f);

        count = 3;
        list.RefreshContent();
        Frames(1);
        Assert.Equal([0, 1, 2], list.GetVisibleIndexList());
        Assert.Equal(0, Offset(), 0.5f);
        Assert.False(list.Scrollbar!.Object.Active);

        count = 0;
        list.RefreshContent();
        Frames(2);
        Assert.Empty(list.GetVisibleIndexList());
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_click_outlasts_a_refresh_unless_the_items_may_have_moved(int newItems, bool counts)
    {
        list.RefreshContent(40, 33);
        int[] pressed = [40, 41, 42, 43];
        foreach (var index in pressed)
            ClickDuringRefresh(index, newItems);
        Assert.Equal(counts ? pressed : [], clicked);
    }

    [Fact]
    public void The_only_row_of_a_list_gives_its_click_to_none_that_takes_its_place()
    {
        count = 1;
        list.RebuildContent(animationTime: 0);
        Frames(2);
        rowsBuilt = 0;
        for (var i = 0; i < 20; i++)
            ClickDuringRefresh(0, newItems: i % 2 == 0 ? 1 : -1);
        Assert.Empty(clicked);
        Assert.InRange(rowsBuilt, 0, 2);
    }

    [Theory]
    [InlineData(300, ListAnchor.Middle)]
    [InlineData(999, ListAnchor.Beginning)]
    public void An_animated_scroll_arrives_once(int index, ListAnchor anchor)
    {
        var arrivals = 0;
        list.ScrollToListItem(index, anchor, 0, 500, () => arrivals++);
        Pass(3);
        Assert.Equal(1, arrivals);
        Assert.Equal(Math.Min(TopOf(index) + (HeightOf(index) - ViewHeight) / 2, TopOf(count) - ViewHeight), Offset(), 1f);
    }

    [Fact]
    public void An_endless_list_goes_back_beyond_its_first_item()
    {
        list.IsEndless = true;
        Host.ReportWheel(middle, new(0, 3));
        Frames(1);
        Assert.Contains(-1, list.GetVisibleIndexList());
    }

    [Fact]
    public void A_carousel_snaps_to_the_nearest_item_and_says_so()
    {
        var carousel = screen.AddCarousel(gap: 150).Anchor(Alignment.Centre, 0, 0, 1080, 400);
        List<int> changes = [];
        carousel.Init(Game.Core.Lifetime.Eternal);
        carousel.OnChange.Subscribe(Game.Core.Lifetime.Eternal, changes.Add);
        carousel.CreateScroll([.. Enumerable.Range(0, 5).Select(_ => screen.AddPart().CentreAt(0, 0, 300).Object)], 3);
        Frames(2);
        Host.Drag(middle, middle - new Vector2(90, 0));
        Pass(2);
        Assert.Equal([4], changes);
        Assert.Equal(-900, carousel.ScrollRect.Content.Anchored.X, 0.5f);
    }

    [Theory]
    [InlineData(false, 100, 100)]
    [InlineData(true, 100, 210)]
    public void A_grid_may_centre_its_last_row(bool centres, float firstLeft, float lastRowLeft)
    {
        var grid = screen.AddGrid(4, 100, 100, 10, centres).Place(0, 0, 630, 400);
        var cells = Enumerable.Range(0, 6).Select(_ => grid.AddPart()).ToList();
        Frames(1);
        Assert.Equal((firstLeft, lastRowLeft), (cells[0].Lower.X, cells[4].Lower.X));
        Assert.Equal(-110, cells[4].Upper.Y);
    }

    [Fact]
    public void Icons_fly_to_their_counter_over_a_paused_game_and_are_used_again()
    {
        Clock.Scale = 0;
        var (counter, layer) = (screen.AddPart().CentreAt(900, 60, 50), screen.AddPart());
        var flights = screen.Object.Add<ParticlePathComponent>().AddPath(ParticleType.Coin, "currency/gold", counter);
        flights.CreateParticles(3, ParticleType.Coin, layer, needMove: true);
        var icons = layer.Children.ToList();
        Pass(2);
        Assert.Empty(layer.Children);

        flights.CreateParticles(3, ParticleType.Coin, layer, needMove: true);
        Assert.Equal(icons.ToHashSet(), [.. layer.Children]);
        Pass(1.35);
        Assert.All(icons, icon => Assert.InRange(Vector3.Distance(icon.Children[0].Position, counter.Position), 0, 40));
    }

    static float HeightOf(int index) => 80 + Math.Abs(index) * 37 % 140;

    static float TopOf(int index) => Spacing + Enumerable.Range(0, index).Sum(i => HeightOf(i) + Spacing);

    SceneObject BuildRow()
    {
        rowsBuilt++;
        var row = ListPieces.Row("Row", 0).Object.Add<Row>();
        row.Object.Add<Blank>();
        row.Object.Add<Button>().Clicked.Wire(() => clicked.Add(row.Index));
        return row.Object;
    }

    void ClickDuringRefresh(int index, int newItems)
    {
        var place = Host.MiddleOf(list.Content.Children.Find(row => row.Object.Get<Row>()!.Index == index)!.Object);
        Host.ReportPointer(0, place, isDown: true);
        Frames(1);
        count += newItems;
        list.RefreshContent();
        Host.ReportPointer(0, place, isDown: false);
        Frames(1);
    }

    static void Fill(Row row, int index)
    {
        row.Index = index;
        ((UiRect)row.Transform).SetSize(1, HeightOf(index));
    }

    /// <summary>How far the list is scrolled, as every row in view tells it.</summary>
    float Offset()
    {
        var offsets = list.Content.Children.ConvertAll(row => TopOf(row.Object.Get<Row>()!.Index) + row.Position.Y - ViewHeight / 2);
        Assert.All(offsets, offset => Assert.Equal(offsets[0], offset, 0.5f));
        return offsets[0];
    }
}
