/*
 * Builds scene objects from template texts and checks names, values, layout, order of hooks,
 * callbacks and logged faults. A test writes its texts into an AssetFolder, calls Template.Build
 * and then looks at the objects, at Log.Entries and at Probe.Calls. Both lists are static, so the
 * constructor empties them, and a test that looks twice clears them in between. The component
 * classes at the end are the ones the templates name; keys and child objects are matched to their
 * members by name and type.
 */
using System.Numerics;
using Xunit;

namespace Bandwagon.Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    private readonly World _world = new();
    private readonly AssetFolder _assets = new();

    public TemplateTests()
    {
        Log.Clear();
        Probe.Calls.Clear();
    }

    public void Dispose()
    {
        _assets.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// Three objects are called title here, and each must go to the nearest Probe above it: the
    /// box's own, the row's, and the one that inner reaches through heading. The unnamed Probe in
    /// the row has none.
    /// </summary>
    [Fact]
    public void A_copy_is_whole_before_its_hooks_run_parents_first_and_then_it_shows()
    {
        Write("Box", """
            Box Probe mark=box
              title Text text="Hello"
              row @Row
                - Probe mark=inRow
              stars*3 Image
              list
                - Text
                - Text
              inner Probe mark=inner
                heading
                  title Text text=inside
              closeButton Presser onPress=Close
            """);
        Write("Row", """
            Row Probe mark=row
              title Text text="Row's own"
              - Presser onPress=Close
            """);

        // Built inactive, so that creation and showing can be told apart: OnCreate has run for all
        // by now, OnEnable for none.
        var box = Template.Build("Box", active: false).GetComponent<Probe>()!;

        Assert.Equal(["box created with Hello", "row created with Row's own", "inRow created with", "inner created with inside"], Probe.Calls);
        Assert.Equal("row", box.Row!.Mark);
        Assert.Equal([3, 2], [box.Stars.Length, box.List.Count]);

        Probe.Calls.Clear();
        box.Object.SetActive(true);
        Assert.Equal(["box shown", "row shown", "inRow shown", "inner shown"], Probe.Calls);

        Probe.Calls.Clear();
        // Each onPress looks upwards from its own object, so the button in the row closes the row
        // and closeButton closes the box.
        foreach (var presser in box.Object.GetComponentsInChildren<Presser>())
            presser.OnPress.Raise();
        Assert.Equal(["row closed", "box closed"], Probe.Calls);
        Assert.Empty(Log.Entries);
    }

    [Fact]
    public void A_template_built_upon_another_fills_its_slot_and_changes_its_objects()
    {
        Write("theme", ".loud Text text=loud color=#FF0000\n.red color=#FF000080");
        Write("Frame", """
            Frame Probe mark=frame
              title Text text="Frame" color=#00FF00
              body slot=on
              footer
            """);
        Write("Alert", """
            Alert @Frame LoudProbe
              +title .red
                badge Image
              message .loud text="Careful"
            """);

        var alert = Template.Build("Alert");

        // The message is not among the root's children: without a plus it goes into the slot,
        // which is body.
        Assert.Equal(["title", "body", "footer"], alert.Children.Select(c => c.Name));
        // LoudProbe derives from Probe and takes the place of the frame's own, keeping mark=frame,
        // so the root has one component and not two.
        var probe = Assert.Single(alert.Components);
        Assert.Equal("frame", Assert.IsType<LoudProbe>(probe).Mark);
        Assert.Equal("Frame", ((LoudProbe)probe).Title!.Value);
        // The set .red replaces the green of the frame but leaves its text alone. Its last two
        // digits are the opacity: hexadecimal 80 is 128.
        Assert.Equal(new SkiaSharp.SKColor(255, 0, 0, 128), ((LoudProbe)probe).Title!.Color);
        Assert.NotNull(alert.Find("title/badge"));
        Assert.Equal("Careful", alert.Find("body/message")!.GetComponent<Text>()!.Value);
        Assert.Empty(Log.Entries);
    }

    /// <summary>
    /// The expected boxes follow from a parent of 200 x 100. fill gives the gaps left, top, right
    /// and bottom: 200 - 10 - 30 = 160 wide, 100 - 20 - 40 = 40 high. A size alone is centred: (200
    /// - 50) / 2 = 75. In *-40 the star is the full width, so 160 remain, and 50%+10 of the height
    /// is 60. Sized reports 70 x 30, which counts where no size is given or where fit asks for it.
    /// </summary>
    [Theory]
    [InlineData("", 0, 0, 200, 100)]
    [InlineData("fill=10,20,30,40", 10, 20, 160, 40)]
    [InlineData("fill=10,20,30,40 pivot=0,0", 10, 20, 160, 40)]
    [InlineData("size=50,20", 75, 40, 50, 20)]
    [InlineData("size=20", 90, 40, 20, 20)]
    [InlineData("at=top-left size=50,20 pos=5,6", 5, 6, 50, 20)]
    [InlineData("at=bottom size=*-40,30", 20, 70, 160, 30)]
    [InlineData("at=right size=25%,50%+10", 150, 20, 50, 60)]
    [InlineData("at=top-right Sized", 130, 0, 70, 30)]
    [InlineData("Sized at=bottom size=100,fit", 50, 70, 100, 30)]
    [InlineData("Sized size=100,0 fit=height", 50, 35, 100, 30)]
    [InlineData("anchor=0.5,0,1,1 size=0,0", 100, 0, 100, 100)]
    public void Place_keys_put_an_object_where_they_say(string keys, float x, float y, float width, float height)
    {
        Write("Place", $"Place at=top-left size=200,100\n  inner {keys}");

        var inner = Template.Build("Place").Find("inner")!;
        // The boxes are worked out by the layout, so it has to run before Box is read.
        _world.LayoutNow();

        Assert.Equal(SkiaSharp.SKRect.Create(x, y, width, height), inner.Box);
        Assert.Empty(Log.Entries);
    }

    [Fact]
    public void Values_are_read_as_the_type_of_their_member()
    {
        Write("Values", """
            Values ValueProbe Text text="$Title" # a comment
              + number=-1.5 Flag=on kind=warning point=3,4 numbers=1,2,3 curve=OutBack big=123456789012345678901234567890
              + Text.name="a \"b\"\n#c" target=other label=other cell=@Other margins=5 active=off
              other Text
            """);
        Write("Other", "Other Probe");
        var root = Template.Build("Values");
        var probe = root.GetComponent<ValueProbe>()!;

        Assert.False(root.ActiveSelf);
        Assert.Equal("$Title", root.GetComponent<Text>()!.Value);
        // The prefix Text. picks the component whose member is meant, and inside quotes a # begins
        // no comment.
        Assert.Equal("a \"b\"\n#c", root.GetComponent<Text>()!.Name);
        Assert.Equal((-1.5f, true, LogKind.Warning, new Vector2(3, 4)), (probe.Number, probe.Flag, probe.Kind, probe.Point));
        // A single number fills all four parts of the vector.
        Assert.Equal(new Vector4(5), probe.Margins);
        Assert.Equal([1, 2, 3], probe.Numbers);
        Assert.Same(Ease.OutBack, probe.Curve);
        Assert.Equal("123456789012345678901234567890", probe.Big.ToString());
        // target and label name the same object; the type of the member decides whether it gets
        // the object or the Text on it.
        Assert.Same(root.Find("other"), probe.Target);
        Assert.Same(root.Find("other")!.GetComponent<Text>(), probe.Label);
        Assert.Equal("Other", probe.Cell!.Name);
        // Each build needs an array of its own, or a change in one copy would show in the others.
        Assert.NotSame(probe.Numbers, Template.Build("Values").GetComponent<ValueProbe>()!.Numbers);
        Assert.Empty(Log.Entries);
    }

    [Theory]
    [InlineData("A\n  b Nonsense", "T.ui:2: there is no component class Nonsense")]
    [InlineData("A\n\n  b Text colour=red", "T.ui:3: no component here has a \"colour\" (Text)")]
    [InlineData("A Text color=reddish", "T.ui:1: color can't be \"reddish\", it is a SKColor")]
    [InlineData("A size=wide", "T.ui:1: size can't be \"wide\"")]
    [InlineData("A wide.size=wide", "T.ui:1: wide.size can't be \"wide\"")]
    [InlineData("A .nonsense", "T.ui:1: the theme has no set .nonsense")]
    [InlineData("A\n  b @Nonsense", "T.ui:2: there is no template Nonsense")]
    [InlineData("A\n  b @T", "T.ui:2: template T would contain itself")]
    [InlineData("A\n  b Text text=\"open", "T.ui:2: a quote is not closed")]
    [InlineData("A\nb", "T.ui:2: a template has one root, so \"b\" must be indented below it")]
    [InlineData("A\n  +b Text", "T.ui:2: there is no b to add to")]
    [InlineData("A\n  b Presser onPress=Nonsense", "T.ui:2: nothing above b has a public method Nonsense")]
    [InlineData("A Probe\n  title Image", "T.ui:2: Probe expects a Text on title")]
    [InlineData("A Probe\n  title Text\n  title Text", "T.ui:3: Probe wants one title, and there are several")]
    [InlineData("A ValueProbe target=b", "T.ui:1: target wants the name of an object with a SceneObject, and \"b\" is none")]
    [InlineData("A\n  text=b", "T.ui:2: a line begins with a name, or - for none, not with \"text=b\"")]
    [InlineData("A\n\tb", "T.ui:2: indent and separate with spaces, not tabs")]
    public void A_fault_is_logged_with_its_line_and_the_rest_is_built(string text, string problem)
    {
        Write("T", text);

        var built = Template.Build("T");

        // Asks only that the message is among the entries, so a fault may cause others too.
        Assert.Contains(problem, Log.Entries.Select(e => e.Message));
        Assert.Equal("A", built.Name);
        Assert.Null(built.GetComponent<StandIn>());
    }

    [Theory]
    [InlineData(null)]
    [InlineData("# nothing but a comment")]
    public void A_missing_or_empty_template_builds_a_stand_in(string? text)
    {
        if (text is not null)
            Write("Gone", text);

        Assert.Equal("Gone", Template.Build("Gone").GetComponent<StandIn>()!.Missing);
        Assert.Contains("Gone", Assert.Single(Log.Entries).Message);
        // A file with only a comment exists all the same, though nothing can be built from it.
        Assert.Equal(text is not null, Template.Exists("Gone"));
    }

    [Fact]
    public void A_method_that_the_template_lacks_is_found_above_the_place_it_is_built_into()
    {
        Write("Page", "Page Probe mark=page\n  list");
        Write("Cell", "Cell Presser onPress=Close");

        var list = Template.Build("Page").Find("list")!;
        Template.Build("Cell", list).GetComponent<Presser>()!.OnPress.Raise();
        // Only the last call counts, because creating and showing the page were recorded before
        // it.
        Assert.Equal("page closed", Probe.Calls[^1]);

        // Built without a parent, there is nothing above to search. The single log entry also
        // proves that the first build logged none.
        Template.Build("Cell");
        Assert.Contains("nothing above Cell has a public method Close", Assert.Single(Log.Entries).Message);
    }

    [Fact]
    public void A_template_can_be_read_without_making_anything()
    {
        Write("Box", "Box Probe mark=box\n  title Text text=x");
        var roots = _world.Roots.Count;

        var read = Template.Get("Box").RootComponent<Probe>()!;

        Assert.Equal("box", read.Mark);
        // The only Text is on the child title, and RootComponent does not look below the root.
        Assert.Null(Template.Get("Box").RootComponent<Text>());
        Assert.Equal(roots, _world.Roots.Count);
        // A frame goes by so that hooks which only run later would show up too.
        _world.Advance(0.1);
        Assert.Empty(Probe.Calls);
    }

    [Fact]
    public void What_a_template_lacks_is_replaced_unseen_and_told_of_once()
    {
        Write("Poor", "Poor Needy");
        var needy = Template.Build("Poor").GetComponent<Needy>()!;
        // The second build must add no messages to those of the first.
        Template.Build("Poor");

        // Title has its own wording from the Missing attribute, the others a general one, with the
        // fields before the property Inner. Maybe is nullable and is not reported.
        Assert.Equal(
            ["There is no title.", .. new[] { "CloseButton", "List", "Body", "Cell", "Stars", "Inner" }.Select(name => $"Needy on Poor has no {name}.")],
            Log.Entries.Select(e => e.Message));
        Log.Clear();
        // Three ways to get a Needy with nothing in it: built from a template, standing in for a
        // member of another, and added by code.
        Use(needy);
        Use(needy.Inner);
        Use(new SceneObject("made by code").AddComponent<Needy>());
        Assert.Null(needy.Maybe);
        Assert.Empty(Log.Entries);

        needy.Object.Destroy();
        _world.Advance(0.1);
        Assert.True(needy.Title.IsDestroyed);

        void Use(Needy screen)
        {
            var done = false;
            (screen.Title.Value, screen.Title.Object.Position) = ("Hello", new Vector2(100));
            screen.CloseButton.Object.SetActive(true);
            screen.CloseButton.OnClick.Add(() => Assert.Fail("Nobody can press it."));
            screen.CloseButton.Click();
            screen.Body.ScaleTo(1, 0.05f).OnDone(() => done = true);
            screen.Cell.Build<Needy>(screen.List.Content).Title.Value = "Cell";
            Assert.Empty(screen.Stars);
            _world.Advance(0.1);
            Assert.True(done, "What waits for a motion goes on.");
            Assert.DoesNotContain(_world.FindAll<Component>(), c => c is not Needy);
        }
    }

    private void Write(string name, string text) => _assets.Write($"templates/{name}.ui", text);

    /// <summary>
    /// Records its hooks in the order they run, with Mark telling the instances apart.
    /// </summary>
    public class Probe : Component
    {
        public static readonly List<string> Calls = [];

        public string Mark = "";

        public Text? Title { get; private set; }

        public Probe? Row { get; private set; }

        public Image[] Stars { get; private set; } = [];

        /// <summary>
        /// Has no setter, so the builder must add to the list that is there, whereas Stars is
        /// replaced by a new array.
        /// </summary>
        public List<Text> List { get; } = [];

        public void Close() => Calls.Add($"{Mark} closed");

        /// <summary>
        /// Title is read here to show that members are filled before the hook runs. Trim removes
        /// the space left at the end when there is none.
        /// </summary>
        protected override void OnCreate() => Calls.Add($"{Mark} created with {(Title == null ? "" : Title!.Value)}".Trim());

        protected override void OnEnable() => Calls.Add($"{Mark} shown");
    }

    public sealed class LoudProbe : Probe;

    public sealed class Needy : Component
    {
        [Missing("There is no title.")]
        public Text Title = null!;
        public Button CloseButton = null!;
        public ScrollView List = null!;
        public SceneObject Body = null!;
        public Template Cell = null!;
        public Image[] Stars = [];
        public Text? Maybe;

        public Needy Inner { get; set; } = null!;
    }

    public sealed class Presser : Component
    {
        public Callbacks OnPress { get; } = new();
    }

    /// <summary>
    /// Gives the same size whatever room it is offered, so the expected boxes can be worked out by
    /// hand.
    /// </summary>
    public sealed class Sized : Component, IMeasured
    {
        public Vector2 Measure(Vector2 room) => new(70, 30);
    }

    /// <summary>
    /// Has a member for each kind of value to be read, among them a number too large for a long
    /// and, in Margins, a property beside the fields.
    /// </summary>
    public sealed class ValueProbe : Component
    {
        public float Number;
        public bool Flag;
        public LogKind Kind;
        public Vector2 Point;
        public int[] Numbers = [];
        public Curve? Curve;
        public BigInteger Big;
        public SceneObject? Target;
        public Text? Label;
        public Template? Cell;

        public Vector4 Margins { get; set; }
    }
}
