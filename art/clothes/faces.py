"""The hero's other faces. Skull and eyes stay about where his own are, so that every hat and mask fits."""
from people.cast.hero import head_of

FACES = {
    'Clothes/Head/Face/Head1': head_of('porcelain', 'blue', 'messy', 'hair_auburn', beard=0.5, nose=1.08, jaw=1.02, brow=1.2, smile=1.35),
    'Clothes/Head/Face/Head2': head_of('umber', 'brown', 'fade', 'hair_black', nose=1.18, nose_len=0.92, lips=1.25, jaw=1.12, eyes=1.05, smile=1.3),
    'Clothes/Head/Face/Head3': head_of('olive', 'amber', 'side', 'hair_black', beard=0, nose=0.94, nose_len=1.12, jaw=0.98, chin=1.10, face=0.96,
                                       brow=1.25, brow_tilt=0.10),
    'Clothes/Head/Face/Head4': head_of('brown', 'grey', 'locks', 'hair_dark', nose=1.05, lips=1.15, jaw=0.96, chin=0.96, cheeks=1.10, eyes=1.08,
                                       smile=1.5),
    'Clothes/Head/Face/Head5': head_of('peach', 'grey', 'swept', 'hair_grey', beard=1.0, age=0.7, nose=1.14, nose_len=1.08, jaw=1.10, brow=1.4,
                                       eyes=0.96, ears=1.08),
}
