/*
 * Scrolls through 1,000 rows while the list reuses a small set of row objects. Row.Build makes an
 * empty row, Row.Show fills it for an index, and the list calls them as rows are needed. Rolling
 * sets the speed in each update, so rows of changing height keep coming in.
 */
using Game.UI;
using Platform;

namespace Visual.Scenes;

/// <summary>A recycling list with 1,000 rows of differing heights that moves in every frame.</summary>
sealed class LongList : InterfaceScene
{
    const string Sentence = "The lanterns of the wood have gone out. ";

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "1,000 rows");
        var well = screen.AddPanel("panel/well").Fill(36, 130, 36, 50).Rect;
        var list = well.AddRecyclingList<Row>(Row.Build, () => 1000, (row, index) => row.Show(index)).Fill(20, 6, 12, 6);
        well.Object.Add(new Rolling(list));
    }

    sealed class Row : Component
    {
        /// <summary>
        /// Filled by Build right after the component is added, so Show can count on them.
        /// </summary>
        Image icon = null!;
        Label title = null!, text = null!;

        public static SceneObject Build()
        {
            var root = ListPieces.Row("Row", 0);
            var row = root.Object.Add<Row>();
            root.Object.Add(new Image { Sprite = Sprite.Of("panel/card") });
            root.Object.Add(new VerticalGroup { Padding = new Margins(160, 16, 30, 26) });
            // Takes the height from the vertical group, so a row grows with the lines of its text.
            root.Object.Add(new SizeFitter { Height = SizeFit.Preferred });
            row.icon = root.AddIcon("chest/epic", 80, 68, 100);
            // Keeps the icon out of the vertical group, at its own place in the 160 left free by
            // the padding.
            row.icon.Object.Add(new LayoutElement { Ignored = true });
            row.title = root.AddText("", Theme.Heading, Alignment.Left).PreferredSize(height: 60);
            row.text = root.AddText("", Theme.Note, Alignment.Left, wraps: true);
            return root.Object;
        }

        /// <summary>
        /// A row comes back with another index, so whatever differs between rows must be set here
        /// or the old content stays.
        /// </summary>
        public void Show(int index)
        {
            icon.Sprite = Sprite.Of(index % 3 == 0 ? "chest/epic" : index % 3 == 1 ? "menu/trophy" : "item/weapon/bow");
            title.Text = $"Row {index + 1}";
            // Gives one to five sentences: rows 0 to 4 get 1, 3, 5, 2 and 4, and then it starts
            // over. Neighbours thus differ in height.
            text.Text = string.Concat(Enumerable.Repeat(Sentence, 1 + index * 7 % 5));
        }
    }

    sealed class Rolling(InfiniteScroll list) : Component, IUpdate
    {
        /// <summary>
        /// Set anew in each update, so that the scrolling does not slow to a stop.
        /// </summary>
        public void Update() => list.Velocity = new(0, 1500);
    }
}
