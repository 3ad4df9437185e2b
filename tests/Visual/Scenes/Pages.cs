/*
 * Joins a strip of four pages with a row of tabs, and notes what the strip reports. A tap on a tab
 * calls GoTo; the strip in turn tells the tabs through TabOfPage which page is current, so
 * dragging moves the marked tab too. The second page holds a list of its own, which shows how the
 * two directions of scrolling get along.
 */
using Platform;

namespace Visual.Scenes;

/// <summary>A strip of pages that can be dragged or chosen by their tabs; one page holds a list that scrolls the other way.</summary>
sealed class Pages : InterfaceScene
{
    static readonly string[] names = ["One", "Two", "Three", "Four"];

    protected override void Build(UiRect screen)
    {
        AddGround(screen, "Pages");
        var frame = screen.AddPart("Strip").Place(40, 250, 1000, 1500);
        frame.Object.Add<Blank>();
        frame.Object.Add<Mask>();
        var content = frame.AddPart("Content").Fill();
        var strip = frame.Object.Add(new PageStrip { Content = content, StartPage = 1 });
        var group = screen.Object.Add<ToggleGroup>();
        for (var i = 0; i < names.Length; i++)
        {
            var page = content.AddPart(names[i]);
            var window = page.AddWindow($"Page {names[i]}").Fill(20, 20, 20, 20).Rect;
            // The first row finds no ScrollView and creates the list; the other 19 find it and add
            // to it.
            if (i == 1)
                for (var row = 0; row < 20; row++)
                    (window.Object.Get<ScrollView>(Find.Children) ?? window.AddList().Fill(40, 120, 40, 40))
                        .Content.AddButton(row % 2 == 0 ? "blue" : "gray", $"Row {row + 1}").PreferredSize(height: 110);
            // Pages and Buttons are filled in the same round, so an index means the same page in
            // both and in GoTo.
            strip.Pages.Add(page.Object);

            var tab = screen.AddTab(group, names[i]).Place(60 + i * 245, 160, 230, 92);
            // The copy is needed because a for loop has one variable for all rounds. With i
            // itself, the lambdas would all see 4 by the time of a tap.
            var number = i;
            tab.Tapped.Add(_ => strip.GoTo(number));
            strip.Buttons.Add(new TabOfPage(tab));
        }
        var marks = new List<string>();
        var told = screen.AddText("", Theme.Note).Place(40, 1780, 1000, 60);
        // Adds a note and shows the last six, oldest first, so the order of start, page and end
        // can be read off.
        void Tell(string what)
        {
            marks.Add(what);
            told.Text = string.Join(" · ", marks.TakeLast(6));
        }
        strip.ChangeStarted.Add(() => Tell("start"));
        strip.PageChanged.Add(page => Tell($"page {page}"));
        strip.ChangeEnded.Add(page => Tell($"end {page}"));
    }

    sealed class TabOfPage(Toggle tab) : IPageButton
    {
        /// <summary>
        /// Uses SetQuietly because the change comes from the strip here, while a tap on the tab
        /// leads back to GoTo.
        /// </summary>
        public void AnimateOnValueChanged(bool isCurrent) => tab.SetQuietly(isCurrent);
    }
}
