using Xunit;

namespace Quillfen.Tests;

public class ReflectionUtilTests
{
    public class Voter
    {
        public int age = 40;
        public string name { get; set; } = "Ada";
        public string greeting => "Hello, " + name;
    }

    [Theory]
    [InlineData("age", typeof(int), 40, 41, 41)]
    [InlineData("name", typeof(string), "Ada", "Bo", "Bo")]
    [InlineData("greeting", typeof(string), "Hello, Ada", "Hi", "Hello, Ada")]
    [InlineData("Age", null, null, 41, null)]
    public void Reads_and_writes_members_by_exact_name(string member, Type? type, object? value, object written, object? after)
    {
        var voter = new Voter();
        Assert.Equal(type, ReflectionUtil.GetFieldOrPropertyType(voter, member));
        Assert.Equal(value, ReflectionUtil.GetFieldOrPropertyValue(voter, member));
        ReflectionUtil.SetFieldOrPropertyValue(voter, member, written);
        Assert.Equal(after, ReflectionUtil.GetFieldOrPropertyValue(voter, member));
    }

    [Fact]
    public void Warns_of_a_missing_member_unless_told_not_to()
    {
        using var log = new LogCapture();
        ReflectionUtil.GetFieldOrPropertyValue(new Voter(), "height", suppressDebug: true);
        ReflectionUtil.GetFieldOrPropertyValue(new Voter(), "height");
        Assert.Equal(["Warning: Voter Type does not have a Field or Property named \"height\""], log.Lines);
    }

    [Fact]
    public void Gives_the_initial_value_of_a_members_type()
    {
        Assert.Equal(0, ReflectionUtil.GetDefaultValue(typeof(Voter).GetField("age")!));
        Assert.Null(ReflectionUtil.GetDefaultValue(typeof(Voter).GetProperty("name")!));
    }

    [Fact]
    public void Copies_lists_and_arrays_one_level_deep_and_nothing_else()
    {
        var voters = new List<Voter> { new(), new() };
        var copy = Assert.IsType<List<Voter>>(ReflectionUtil.GetCopy(voters));
        Assert.Same(voters[1], copy[1]);
        copy.Clear();
        Assert.Equal(2, voters.Count);

        Voter[] array = [.. voters];
        var arrayCopy = Assert.IsType<Voter[]>(ReflectionUtil.GetCopy(array));
        Assert.NotSame(array, arrayCopy);
        Assert.Same(array[0], arrayCopy[0]);

        var byName = new Dictionary<string, Voter>();
        Assert.Same(byName, ReflectionUtil.GetCopy(byName));
        Assert.Equal(7, ReflectionUtil.GetCopy(7));
        Assert.Null(ReflectionUtil.GetCopy(null));
    }
}
