"""Bodies to start from. What is not named is 1, or 0."""

MAN = dict(chest=1.05, waist=1.02, hips=0.96)
WOMAN = dict(female=1, height=0.945, muscle=0, neck=0.90, jaw=0.95, lips=1.15, nose=0.86, eyes=1.06, wider=-0.016, chest=0.89, waist=0.86, hips=1.03,
             arm=0.80, leg=0.93, bust=0.55)
