// There is one world at a time, so the tests of this assembly take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
