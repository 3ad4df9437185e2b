using Game.UI;
using Platform;

namespace Client.Tests.Ui;

public class CollectionBinderTests : Trial
{
    sealed class Cell : APropertyBindableBehaviour
    {
        static int made;

        public readonly int Serial = made++;
        public char Letter;
    }

    string letters = "";

    [Theory]
    [InlineData("ab", "bc", "b1 c0")]
    [InlineData("ab", "cd,dc", "d1 c0")]
    [InlineData("abc", "a,axb", "a0 x2 b1")]
    [InlineData("ab", ",bax", "b1 a0 x2")]
    public void Items_get_their_own_cell_then_a_shown_one_then_a_free_one_then_a_new_one(string first, string later, string cells)
    {
        UiRect row = null!;
        letters = first;
        var view = Sample.Show((_, root) => (row = root.AddRow(0)).BindList(() => letters, (Cell cell, char letter) => cell.Letter = letter));
        var start = Shown(row)[0].Serial;
        foreach (var next in later.Split(','))
        {
            letters = next;
            view.RebindAll();
        }

        Assert.Equal(cells, string.Join(' ', Shown(row).Select(cell => $"{cell.Letter}{cell.Serial - start}")));
    }

    [Fact]
    public void A_fill_by_frames_that_is_overtaken_never_completes()
    {
        var (row, completed) = ((UiRect)null!, 0);
        letters = "abcd";
        var view = Sample.Show((_, root) =>
        {
            var binder = (row = root.AddRow(0)).BindList(() => letters, (Cell cell, char letter) => cell.Letter = letter);
            binder.ByFrame = true;
            binder.OnComplete.Wire(() => completed++);
        });
        Assert.Single(Shown(row));
        letters = "xy";
        view.RebindAll();
        Frames(10);
        Assert.Equal(("xy", 1), (string.Concat(Shown(row).Select(cell => cell.Letter)), completed));
    }

    [Fact]
    public void Rows_keep_their_cells_and_go_with_the_last_of_them()
    {
        UiRect column = null!;
        letters = "abcdefg";
        var view = Sample.Show((_, root) =>
        {
            column = root.AddColumn(0);
            var row = Templates.Local("Row", () => UiRect.New("Row").Object);
            var binder = new CollectionInfinityScrollBinder
            {
                Container = column,
                Prefab = UiTemplate.Cell<Cell>(),
                ParentPrefab = row,
                ElementsCountInParentPrefab = 3,
            };
            column.Bind(binder, () => new Collection(letters));
        });
        Assert.Equal([3, 3, 1], column.Children.Select(row => row.Children.Count));

        letters = "abgh";
        view.RebindAll();
        Frames(1);
        Assert.Equal([2, 1, 1], column.Children.Select(row => row.Children.Count));
    }

    static List<Cell> Shown(UiRect container)
    {
        List<Cell> cells = [];
        container.Object.GetAll(cells, Find.Children);
        return cells;
    }
}
