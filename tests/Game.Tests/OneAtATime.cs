using Xunit;

// There is one game at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
